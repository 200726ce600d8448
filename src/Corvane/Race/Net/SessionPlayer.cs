using Corvane.Data;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>One participant of a race: who it is, what it is to the player, and how it ended.</summary>
public sealed class SessionPlayer
{
    private static readonly Team[] s_teams = [Team.TeamA, Team.TeamB, Team.TeamC, Team.TeamD];

    /// <param name="index">The place in the race's list of players.</param>
    /// <param name="info">What the race server says of it.</param>
    /// <param name="localTeam">The team of the player on this device, or null while that one is being made.</param>
    public SessionPlayer(int index, PlayerInformation info, Team? localTeam)
    {
        (Index, Online, CharacterId) = (index, info.Online, info.Character);
        (PlayerLevel, CharacterRank, IndexInTeam) = (info.PlayerLevel, info.CharacterRank, info.IndexInTeam);
        (IsParticipant, IsHidden) = (info.IsParticipant, info.IsHidden);
        TeamID = info.Team != 0 ? info.Team : s_teams[info.TeamId];
        Role = RoleOf(info, localTeam is null || localTeam == TeamID);
        Name = string.IsNullOrEmpty(info.Name) ? CharacterDefinition.Get(CharacterId)?.Tag ?? "" : info.Name;
    }

    public int Index { get; }

    public string Name { get; }

    public bool Online { get; set; }

    /// <summary>What the player is to the one on this device.</summary>
    public CharacterRoles Role { get; }

    public Characters CharacterId { get; }

    public int PlayerLevel { get; }

    public int CharacterRank { get; }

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

    public bool IsOpponentDominant => Role is CharacterRoles.OpponentDominant or CharacterRoles.OpponentAIDominant;

    public bool IsDominant => IsFriendlyDominant || IsOpponentDominant;

    public bool IsNeutral => Role is CharacterRoles.Neutral or CharacterRoles.NeutralAI;

    public bool IsAI => Role is CharacterRoles.FriendlySupportive or CharacterRoles.OpponentAIDominant or CharacterRoles.OpponentAISupportive or CharacterRoles.NeutralAI;

    /// <summary>Whether this device simulates the racer.</summary>
    public bool IsLocal => IsAI || IsFriendlyDominant;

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
