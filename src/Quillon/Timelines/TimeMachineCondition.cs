namespace Quillon;

public enum TimeMachineCondition
{
    Always,

    /// <summary>In the frame in which the player presses one of the clip's inputs.</summary>
    Input,
    Never,
}
