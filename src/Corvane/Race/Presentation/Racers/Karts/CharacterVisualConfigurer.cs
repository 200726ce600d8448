using Corvane.Data.Racing;
using Corvane.Platform;
using Corvane.Race.Net;
using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Dresses a racer by its team and by what the device can show, as soon as the race comes together.</summary>
public sealed class CharacterVisualConfigurer : Component
{
    private readonly Configuration[] m_configurations = [];
    private Character? m_character;

    public enum CharacterTeam { Friendly, Opponent }

    /// <summary>Puts the first configuration that applies on the racer; without one nothing changes.</summary>
    public void ConfigureCharacter()
    {
        m_character = m_character.OrNull() ?? GetComponentInParent<Character>();
        if (GetConfiguration() is not { } configuration)
        {
            return;
        }
        foreach (RendererData data in configuration.RendererData)
        {
            foreach (Renderer target in data.Targets)
            {
                if (target != null)
                {
                    target.SharedMaterial = data.Material;
                }
            }
        }
        configuration.Event.Invoke();
    }

    /// <summary>
    /// The first configuration that applies, or null. Where everybody races alone there is none. A kart in the menus takes no part in a race
    /// that comes together meanwhile.
    /// </summary>
    public Configuration? GetConfiguration()
    {
        Session? session = SessionManager.CurrentSession;
        return session is not null && RaceModeDefinition.Get(session.RaceMode)?.CharactersPerTeam == 1 ? null
            : Array.Find(m_configurations, configuration => Applies(configuration.Condition, session is not null && m_character.OrNull()?.SessionPlayer is not null));
    }

    protected override void OnEnable() => QXEventDispatch.RegisterInterest(EventNames.OnEnterSynchronizing, this);

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnEnterSynchronizing() => ConfigureCharacter();

    private bool Applies(Condition condition, bool inRace) =>
        (!condition.UseGameFeature || SupportedFeatures.IsFeatureSupported(condition.GameFeature)) && condition.OutsideRace != inRace
        && (!inRace || (condition.UseCharacterTeam && m_character != null && (condition.CharacterTeam == CharacterTeam.Opponent ? m_character.IsOpponent : m_character.IsFriendly)));

    public sealed class Configuration
    {
        public Condition Condition { get; set; } = new();

        public RendererData[] RendererData { get; set; } = [];

        public EngineEvent Event { get; } = new();
    }

    public sealed class Condition
    {
        public bool UseGameFeature { get; set; }

        public SupportedFeatures.FeatureType GameFeature { get; set; }

        public bool OutsideRace { get; set; }

        public bool UseCharacterTeam { get; set; }

        public CharacterTeam CharacterTeam { get; set; }
    }

    /// <summary>What some renderers wear.</summary>
    public sealed class RendererData
    {
        public Renderer[] Targets { get; set; } = [];

        public Material? Material { get; set; }
    }
}
