using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>The card of a computer-driven team-mate: who it is and how it drives, what it holds, what it is up to, and what pushes it.</summary>
public sealed class ViewAICharacter : ViewBase<ViewAICharacterParams>
{
    /// <summary>The colours of the driving styles are made for light cards, and the plate is dark.</summary>
    private const float WhiteOnDark = 0.4f;

    private readonly QXPop m_behaviourPop = null!;
    private CharacterProfile m_profile;

    public Bindable<Sprite?> Face { get; } = new();

    public Bindable<string> DriverName { get; } = new("");

    public Bindable<string> DrivingStyle { get; } = new("");

    public Bindable<Colour> StyleColour { get; } = new(Colour.White);

    /// <summary>The driving style's colour as it is everywhere else, for the ring around the face.</summary>
    public Bindable<Colour> FrameColour { get; } = new(Colour.White);

    public Bindable<Sprite?> Powerup { get; } = new();

    public Bindable<bool> HoldsPowerup { get; } = new();

    public Bindable<Sprite?> Behaviour { get; } = new();

    public Bindable<Sprite?> BehaviourBackground { get; } = new();

    public Bindable<Colour> BehaviourColour { get; } = new(Colour.White);

    public Bindable<bool> ShowsBehaviour { get; } = new();

    /// <summary>The driver is on the way to a box, a pad or a rival, and does not block or give yet.</summary>
    public Bindable<bool> IsOnItsWay { get; } = new();

    public Bindable<bool> HasSlipstream { get; } = new();

    public Bindable<bool> HasSkimBoost { get; } = new();

    /// <summary>A charged pad, a gate or a broken obstacle pushes the driver.</summary>
    public Bindable<bool> HasPadBoost { get; } = new();

    protected override void OnSetup(ViewAICharacterParams parameters)
    {
        Character character = parameters.Character;
        CharacterDefinition driver = CharacterDefinition.Get(character.SessionPlayer!.CharacterId)!;
        (Face.Value, DriverName.Value, m_profile) = (DriverPortraits.GetFace(driver.CharacterID), driver.Name, driver.CharacterProfile);
        CharacterProfileDefinition? style = driver.ProfileDefinition;
        (DrivingStyle.Value, FrameColour.Value) = (StringTable.GetString(style?.HUDStringID ?? 0), style?.ProfileMainColor ?? Colour.White);
        StyleColour.Value = Colour.Lerp(FrameColour, Colour.White, WhiteOnDark);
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

    private void OnPowerupChanged(Glimlet powerup) => (Powerup.Value, HoldsPowerup.Value) = (GlimletManager.GetHudSpriteFor(powerup), powerup != 0);

    /// <summary>The sign grows in, and the last one shrinks away.</summary>
    private void OnBehaviourIconChanged(AIBehaviourIconTypes icon)
    {
        AIBehaviourIconDefinition? behaviour = AIBehaviourIconDefinition.Get(icon);
        Sprite? sprite = behaviour?.GetIconForProfileType(m_profile);
        if (!ShowsBehaviour && sprite != null)
        {
            m_behaviourPop.ForceFinish();                                   // the last one may still shrink, and would take this one along
        }
        (ShowsBehaviour.Value, IsOnItsWay.Value) = (sprite != null, behaviour?.ShowPendingAnimation == true);
        if (sprite == null)
        {
            m_behaviourPop.UnPop();
            return;
        }
        (Behaviour.Value, BehaviourBackground.Value, BehaviourColour.Value) = (sprite, behaviour!.Background, behaviour.Colour);
        m_behaviourPop.Pop();
    }

    private void OnEffectTriggered(CharacterEffectType effect, bool play)
    {
        Bindable<bool>? boost = effect switch
        {
            CharacterEffectType.CharacterSkimBoost => HasSkimBoost,
            CharacterEffectType.CharacterSlipstream => HasSlipstream,
            CharacterEffectType.CharacterSpeedGate or CharacterEffectType.CharacterObstacleBoost or CharacterEffectType.CharacterDashPaddingCharged => HasPadBoost,
            _ => null,
        };
        boost?.Value = play;
    }
}
