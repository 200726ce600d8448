using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>Decides how friends race in the next room that the player opens.</summary>
public sealed class SetUIRaceMode : Component
{
    private readonly RaceMode m_raceMode = RaceMode.Team2P;

    public void Action_SetRaceMode()
    {
        if (ProcessManager.GetSystemSafe<PrivateRaceManager>() is { } manager)
        {
            manager.UIRaceMode = m_raceMode;
        }
    }
}
