using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>The card of a computer-driven team-mate: who it is, what it holds, what it is up to, and whether it is being pulled along.</summary>
public sealed class ViewAICharacter : ViewBase<ViewAICharacterParams>
{
    private CharacterProfile m_profile;

    public Bindable<Sprite?> Face { get; } = new();

    public Bindable<string> DriverName { get; } = new("");

    public Bindable<Sprite?> Powerup { get; } = new();

    public Bindable<bool> HoldsPowerup { get; } = new();

    public Bindable<Sprite?> Behaviour { get; } = new();

    public Bindable<bool> ShowsBehaviour { get; } = new();

    /// <summary>The driver is on the way to a box, a pad or a rival, and does not block or give yet.</summary>
    public Bindable<bool> IsOnItsWay { get; } = new();

    public Bindable<bool> IsBoosted { get; } = new();

    protected override void OnSetup(ViewAICharacterParams parameters)
    {
        Character character = parameters.Character;
        CharacterDefinition driver = CharacterDefinition.Get(character.SessionPlayer!.CharacterId)!;
        (Face.Value, DriverName.Value, m_profile) = (DriverPortraits.GetFace(driver.CharacterID), driver.Name, driver.CharacterProfile);
        character.OnPowerupChanged += OnPowerupChanged;
        character.OnBehaviourIconChanged += OnBehaviourIconChanged;
        character.OnEffectTriggered += OnEffectTriggered;
        AtShutdown(() =>
        {
            character.OnPowerupChanged -= OnPowerupChanged;
            character.OnBehaviourIconChanged -= OnBehaviourIconChanged;
            character.OnEffectTriggered -= OnEffectTriggered;
        });
        OnPowerupChanged(character.Params.GetPowerupType());
    }

    protected override void OnDestroy() => Shutdown();

    private void OnPowerupChanged(Glimlet powerup) => (Powerup.Value, HoldsPowerup.Value) = (GlimletManager.GetRaceSpriteFor(powerup), powerup != 0);

    private void OnBehaviourIconChanged(AIBehaviourIconTypes icon)
    {
        AIBehaviourIconDefinition? behaviour = AIBehaviourIconDefinition.Get(icon);
        Sprite? sprite = behaviour?.GetIconForProfileType(m_profile);
        (Behaviour.Value, ShowsBehaviour.Value, IsOnItsWay.Value) = (sprite, sprite != null, behaviour?.ShowPendingAnimation == true);
    }

    private void OnEffectTriggered(CharacterEffectType effect, bool play)
    {
        if (effect is CharacterEffectType.CharacterSkimBoost or CharacterEffectType.CharacterSlipstream or CharacterEffectType.CharacterSpeedGate
            or CharacterEffectType.CharacterObstacleBoost or CharacterEffectType.CharacterDashPaddingCharged)
        {
            IsBoosted.Value = play;
        }
    }
}
