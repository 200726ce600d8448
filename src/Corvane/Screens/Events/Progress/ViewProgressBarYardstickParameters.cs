using Tarvo.Enums;

namespace Corvane.Screens.Events;

/// <summary>One step on the way through an event.</summary>
/// <param name="currentScore">How far the player is.</param>
/// <param name="targetScore">Where the step is reached.</param>
/// <param name="previousYardstickTargetScore">Where the one before is.</param>
/// <param name="end">Where the step ends on the bar, from 0 to 1.</param>
/// <param name="reward">What it brings.</param>
public sealed class ViewProgressBarYardstickParameters(int currentScore, int targetScore, int previousYardstickTargetScore, float end, StoreBundles reward) : ViewParameters
{
    public int CurrentScore => currentScore;

    public int TargetScore => targetScore;

    public int PreviousYardstickTargetScore => previousYardstickTargetScore;

    public float End => end;

    public StoreBundles Reward => reward;
}
