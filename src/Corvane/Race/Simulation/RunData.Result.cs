using Corvane.Meta.Economy;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

public sealed partial class RunData
{
    /// <summary>The place where a box that the race brings is put; 0 when all are taken.</summary>
    public ChestOrigin EmptyChestSlot { get; set; } = ChestsManager.FindEmptyVictoryChestSlot();

    /// <summary>The player goes home with that box also without having been first.</summary>
    public bool ForceShowVictoryChest { get; set; }

    /// <summary>Whatever may come between the race and the next page has come: there is one such break a race.</summary>
    public bool InterstitialShow { get; set; }

    /// <summary>Takes what the state server made of the race. What it says of the winner counts.</summary>
    public void SetResult(int trophyGain, int teamPosition)
    {
        SetTrophyGain(trophyGain);
        RunHasEnded = true;
        if (LocalPlayerPositionData is not null && LocalPlayerTeamPosition != teamPosition)
        {
            QXOutput.LogError($"Race result position differed from finish line position: {teamPosition}, not {LocalPlayerTeamPosition}");
            LocalPlayerTeamPosition = teamPosition;
        }
    }
}
