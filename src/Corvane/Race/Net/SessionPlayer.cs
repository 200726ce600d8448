using Corvane.Data.Drivers;
using Corvane.Data.Racing;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>
/// One participant of a race: who it is, what it is to the player, and how it ended. The other files hold what it hears from the server,
/// its snapshots, its trophies and its name.
/// </summary>
public sealed partial class SessionPlayer
{
    private static readonly Team[] s_teams = [Team.TeamA, Team.TeamB, Team.TeamC, Team.TeamD];

    /// <summary>A connection that broke is usually back after so many seconds.</summary>
    private const double ShortBreak = 3;

    /// <summary>Computer drivers have neither an account nor a name, also those of another device.</summary>
    private readonly bool m_hasPerson;
    private double m_offlineSince = double.MaxValue;

    /// <param name="session">The race; its own player comes first, the others are what they are to that one.</param>
    /// <param name="index">The place in the race's list of players.</param>
    /// <param name="info">What the race server says of it.</param>
    /// <param name="aiIndex">How many players up to this one have no name.</param>
    public SessionPlayer(Session session, int index, PlayerInformation info, int aiIndex = 1)
    {
        (Index, Online, AccountId, m_trophyProjection) = (index, info.Online, info.PlayerId, info.TrophyProjection);
        CharacterId = CharacterDefinition.GetOrFirst(info.Character)?.CharacterID ?? info.Character;
        m_isInPublicRace = session.RaceType == RaceType.Online;
        (PlayerLevel, CharacterRank, Trophies) = (info.PlayerLevel, info.CharacterRank, info.Trophies);
        (IsParticipant, IsHidden, IndexInTeam) = (info.IsParticipant, info.IsHidden, info.IndexInTeam);
        m_hasPerson = info.PlayerId != 0 || !string.IsNullOrEmpty(info.Name);
        UpgradeLevels = new RaceDataDefinition.CharacterUpgradeLevels(info.SpeedLevel, info.PowerLevel, info.TechniqueLevel);
        Powerups = new RaceDataDefinition.CharacterPowerups(info.PlayerPowerups);
        CarParts = new RaceDataDefinition.CarPartSelections(info.CarParts);
        ProfileLoadout = new RaceDataDefinition.ProfileLoadout(info.ProfileLoadout);
        TeamID = info.Team != 0 ? info.Team : s_teams[info.TeamId];
        Role = RoleOf(info, session.LocalPlayer is not { } local || local.TeamID == TeamID);
        RegisterActionHandlers(info.SetupType != PlayerSetupType.NetworkControlled);
        Name = NameOf(session, info, aiIndex);
    }

    public int Index { get; }

    public string Name { get; private set; }

    /// <summary>The account of the player who races, or for whom this driver does; 0 without one.</summary>
    public long AccountId { get; }

    public bool Online { get; private set; }

    /// <summary>Whether the player has gone before the end, so that the racer drives on by itself.</summary>
    public bool HasLeft => !Online && IsHuman && !FinishedRace && Time.UnscaledNow - m_offlineSince > ShortBreak;

    /// <summary>Percent of the race that the player has loaded.</summary>
    public int LoadProgress { get; private set; }

    /// <summary>What the player is to the one on this device.</summary>
    public CharacterRoles Role { get; }

    /// <summary>The driver, whom this version knows.</summary>
    public Characters CharacterId { get; }

    public int PlayerLevel { get; }

    public RaceDataDefinition.CharacterUpgradeLevels UpgradeLevels { get; }

    public RaceDataDefinition.CharacterPowerups Powerups { get; }

    public RaceDataDefinition.CarPartSelections CarParts { get; }

    public RaceDataDefinition.ProfileLoadout ProfileLoadout { get; }

    public int CharacterRank { get; }

    public int Trophies { get; }

    public Team TeamID { get; }

    public int IndexInTeam { get; }

    public bool IsParticipant { get; }

    public bool IsHidden { get; }

    /// <summary>The place at the end, 0 for the winner; -1 until it is known.</summary>
    public int FinalPosition { get; private set; } = -1;

    /// <summary>The race clock at the finish line; 0 until then.</summary>
    public long FinalTime { get; private set; }

    /// <summary>Set when the race ended before the player reached the line.</summary>
    public bool DidNotFinish { get; private set; }

    public bool FinishedRace => FinalTime > 0;

    public bool IsFriendly => Role is CharacterRoles.FriendlyDominant or CharacterRoles.FriendlySupportive;

    public bool IsFriendlyDominant => Role == CharacterRoles.FriendlyDominant;

    public bool IsFriendlySupportive => Role == CharacterRoles.FriendlySupportive;

    public bool IsOpponentDominant => Role is CharacterRoles.OpponentDominant or CharacterRoles.OpponentAIDominant;

    public bool IsOpponentSupportive => Role is CharacterRoles.OpponentSupportive or CharacterRoles.OpponentAISupportive;

    public bool IsDominant => IsFriendlyDominant || IsOpponentDominant;

    public bool IsNeutral => Role is CharacterRoles.Neutral or CharacterRoles.NeutralAI;

    /// <summary>Whether somebody steers the racer, here or elsewhere.</summary>
    public bool IsHuman => IsFriendlyDominant || (m_hasPerson && Role is CharacterRoles.OpponentDominant or CharacterRoles.Neutral);

    /// <summary>Whether this device's computer drives the racer. Team-mates of other people are driven on theirs.</summary>
    public bool IsAI => Role is CharacterRoles.FriendlySupportive or CharacterRoles.OpponentAIDominant or CharacterRoles.OpponentAISupportive or CharacterRoles.NeutralAI;

    /// <summary>Whether this device simulates the racer.</summary>
    public bool IsLocal => IsAI || IsFriendlyDominant;

    public void CameOnline() => Online = true;

    public void WentOffline() => (Online, m_offlineSince) = (false, Time.UnscaledNow);

    public void SetLoadProgress(int progress) => LoadProgress = progress;

    public void SetResult(int finalPosition, long finalTime, bool didNotFinish = false) =>
        (FinalPosition, FinalTime, DidNotFinish) = (finalPosition, finalTime, didNotFinish);

    private static CharacterRoles RoleOf(PlayerInformation info, bool sameTeam) => (info.SetupType, info.TeamMemberStatus) switch
    {
        (PlayerSetupType.HumanControlled, _) => CharacterRoles.FriendlyDominant,
        (PlayerSetupType.NetworkControlled, TeamMemberStatus.Dominant) => CharacterRoles.OpponentDominant,
        (PlayerSetupType.NetworkControlled, TeamMemberStatus.Neutral) => CharacterRoles.Neutral,
        (PlayerSetupType.NetworkControlled, _) => CharacterRoles.OpponentSupportive,
        (_, TeamMemberStatus.Neutral) => CharacterRoles.NeutralAI,
        (_, TeamMemberStatus.Dominant) => sameTeam ? CharacterRoles.FriendlyDominant : CharacterRoles.OpponentAIDominant,
        _ => sameTeam ? CharacterRoles.FriendlySupportive : CharacterRoles.OpponentAISupportive,
    };
}
