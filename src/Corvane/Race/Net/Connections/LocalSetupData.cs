using Corvane.Data.Courses;
using Corvane.Meta.Progress;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>A race to be run without a server.</summary>
public sealed class LocalSetupData
{
    public const int UsualLaps = 3;

    public RaceType RaceType { get; init; } = RaceType.Practice;

    public RaceMode RaceMode { get; init; } = RaceMode.Team2P;

    /// <summary>What is special about the race.</summary>
    public GameplayModifier[] GameplayModifiers { get; init; } = [];

    public required TrackDefinition TrackDefinition { get; init; }

    public int Laps { get; init; } = UsualLaps;

    /// <summary>The drivers of the first team; the first one is the player's.</summary>
    public required IReadOnlyList<CharacterData> CharactersTeamA { get; init; }

    /// <summary>The drivers of the second team; none in a race of one team.</summary>
    public required IReadOnlyList<CharacterData> CharactersTeamB { get; init; }

    /// <summary>What the boxes hold for the first team: everything, unless the player chose.</summary>
    public IReadOnlyList<Glimlet> GlimletsTeamA { get; init; } = Enum.GetValues<Glimlet>();

    public IReadOnlyList<Glimlet> GlimletsTeamB { get; init; } = Enum.GetValues<Glimlet>();

    /// <summary>The power-up cards of every racer of the first team.</summary>
    public PlayerPowerup[] TeamAPowerups { get; init; } = [];

    public PlayerPowerup[] TeamBPowerups { get; init; } = [];

    /// <summary>Without a player, computer drivers race alone.</summary>
    public bool IncludeLocalPlayer { get; init; } = true;

    public int PlayerLevel { get; init; } = 1;

    /// <summary>The league whose rivals take part.</summary>
    public Tiers HostTier { get; init; } = TiersManager.CurrentTier;

    /// <summary>A team that changes places with the first one; 0 for none.</summary>
    public int PlayerOverriddenTeamID { get; init; }

    /// <summary>One driver of a race without a server.</summary>
    public sealed record CharacterData(Characters Character)
    {
        public int SpeedLevel { get; init; }

        public int PowerLevel { get; init; }

        public int TechniqueLevel { get; init; }

        /// <summary>The text that names the racer; 0 for none.</summary>
        public Strings NameID { get; init; }

        public CarPartTypePair[] CarParts { get; init; } = [];

        public RaceServerAPI.ProfileLoadout? ProfileLoadout { get; init; }

        public int CharacterRank { get; init; }

        /// <summary>A driver as it comes, without cards and parts.</summary>
        public static implicit operator CharacterData(Characters character) => new(character);
    }
}
