using Tarvo.Enums;
using Record = StateServerApi.PlayerState;

namespace Corvane.Backend.Player;

/// <summary>What the player did without the server, until it is told.</summary>
public sealed class OfflinePlayerData
{
    private FTUEPhase[] m_ftuesCompletedWhileOffline = [];

    /// <summary>The player's state as the server would keep it; what is changed without the server is changed here too.</summary>
    public Record PlayerState { get; set; } = new();

    /// <summary>A name that the player chose; empty for none.</summary>
    public string PlayerNameToChangeTo { get; set; } = "";

    public bool HasNameChange => PlayerNameToChangeTo.Length > 0;

    /// <summary>The chapters of the tutorial that were finished.</summary>
    public IReadOnlyList<FTUEPhase> FtuesCompletedWhileOffline => m_ftuesCompletedWhileOffline;

    public bool HasFTUEsCompletedWhileOffline => m_ftuesCompletedWhileOffline.Length > 0;

    /// <summary>The teams, or the sets of power-ups, were put together anew and must be sent.</summary>
    public bool LoadOfflineCharacterLoadouts { get; set; }

    public bool LoadOfflineGlimletLoadouts { get; set; }

    public void ResetOfflineName() => PlayerNameToChangeTo = "";

    public void SetFTUEsCompletedWhileOffline(IEnumerable<FTUEPhase> phases) => m_ftuesCompletedWhileOffline = [.. phases];

    public void ResetFTUEsCompletedWhileOffline() => m_ftuesCompletedWhileOffline = [];
}
