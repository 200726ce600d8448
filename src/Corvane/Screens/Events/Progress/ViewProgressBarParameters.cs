namespace Corvane.Screens.Events;

/// <summary>A way over several steps, and how far it has come since the player last saw it.</summary>
/// <param name="thresholds">Where each step is reached, rising; at least one.</param>
/// <param name="startValue">What was reached before.</param>
/// <param name="targetValue">What is reached now.</param>
public sealed class ViewProgressBarParameters(int[] thresholds, int startValue, int targetValue) : ViewParameters
{
    public int[] Thresholds => thresholds;

    public int StartValue => startValue;

    public int TargetValue => targetValue;
}
