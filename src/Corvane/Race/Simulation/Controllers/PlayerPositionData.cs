using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>How the race went for one racer that is through.</summary>
public sealed class PlayerPositionData(SessionPlayer sessionPlayerData, long finishTime, bool didFinish, bool isLocalPlayer)
{
    public SessionPlayer SessionPlayerData { get; } = sessionPlayerData;

    /// <summary>The race clock at the finish line.</summary>
    public long FinishTime { get; set; } = finishTime;

    public bool DidFinish { get; set; } = didFinish;

    public bool IsLocalPlayer { get; } = isLocalPlayer;

    /// <summary>The place, from 0.</summary>
    public int Position { get; set; }

    /// <summary>The place of the racer's team, from 0.</summary>
    public int TeamPosition { get; set; }

    public int TrophyDelta { get; set; }

    public bool HasTrophyDeltaDoubled { get; set; }

    /// <summary>Experience towards the driver's next rank.</summary>
    public int XPDelta { get; set; }

    /// <summary>Whether that experience completes the rank.</summary>
    public bool CharacterRankUp { get; set; }

    public int PlayerIndex => SessionPlayerData.Index;

    public string Name => SessionPlayerData.Name;

    public Characters Character => SessionPlayerData.CharacterId;

    public int Trophies => SessionPlayerData.Trophies;

    public int PlayerLevel => SessionPlayerData.PlayerLevel;

    public Team Team => SessionPlayerData.TeamID;

    public bool IsAI => SessionPlayerData.IsAI;

    public bool IsDominant => SessionPlayerData.IsDominant;

    /// <summary>How long the racer took since a moment of the race clock.</summary>
    public TimeSpan GetRunTimeSpan(long startTime) => TimeSpan.FromMilliseconds(FinishTime - startTime);
}
