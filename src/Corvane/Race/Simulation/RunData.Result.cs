using Corvane.Meta.Economy;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

public sealed partial class RunData
{
    /// <summary>The place where a box that the race brings is put; 0 when all are taken.</summary>
    public ChestOrigin EmptyChestSlot { get; set; } = ChestsManager.FindEmptyVictoryChestSlot();

    /// <summary>Takes what the state server made of the race. What it says of the winner counts.</summary>
    public void SetResult(int trophyGain, int teamPosition)
    {
        SetTrophyGain(trophyGain);
        RunHasEnded = true;
        if (LocalPlayerPositionData is { } local && local.TeamPosition != teamPosition)
        {
            QXOutput.LogError($"Race result position differed from finish line position: {teamPosition}, not {local.TeamPosition}");
            local.TeamPosition = teamPosition;
        }
    }
}
