namespace Corvane.Race.Simulation;

public sealed partial class RunData
{
    /// <summary>Takes what the state server made of the race. What it says of the winner counts; it tells all others no place.</summary>
    public void SetResult(int trophyGain, int teamPosition)
    {
        SetTrophyGain(trophyGain);
        RunHasEnded = true;
        if (LocalPlayerPositionData is not null && LocalPlayerTeamPosition == FirstPlace != (teamPosition == FirstPlace))
        {
            QXEngineCore.Instance?.CustomKeyInt("FinishLineTeamPosition", LocalPlayerTeamPosition);
            QXEngineCore.Instance?.CustomKeyInt("RaceResultTeamPosition", teamPosition);
            QXOutput.LogError($"Race result position differed from finish line position: {teamPosition}, not {LocalPlayerTeamPosition}");
            LocalPlayerTeamPosition = teamPosition;
        }
    }
}
