namespace Corvane.Screens.Events;

/// <summary>One step on the way through an event.</summary>
/// <param name="currentScore">How far the player is.</param>
/// <param name="targetScore">Where the step is reached.</param>
/// <param name="previousYardstickTargetScore">Where the one before is.</param>
/// <param name="minAnchor">Where the step begins on the bar, from 0 to 1.</param>
/// <param name="maxAnchor">Where it ends.</param>
public sealed class ViewProgressBarYardstickParameters(int currentScore, int targetScore, int previousYardstickTargetScore, float minAnchor, float maxAnchor) : ViewParameters
{
    public int CurrentScore => currentScore;

    public int TargetScore => targetScore;

    public int PreviousYardstickTargetScore => previousYardstickTargetScore;

    public float MinAnchor => minAnchor;

    public float MaxAnchor => maxAnchor;
}
