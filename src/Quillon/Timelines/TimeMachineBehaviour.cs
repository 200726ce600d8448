using System.Globalization;
using Tarvo.Enums;

namespace Quillon;

public enum TimeMachineAction
{
    /// <summary>Only names a place.</summary>
    Marker,
    JumpToTime,
    JumpToMarker,

    /// <summary>Goes to the end of the clip with the same label.</summary>
    JumpToEnd,

    /// <summary>Notes that its condition was met; the timeline plays on.</summary>
    Pause,
}

public enum TimeMachineCondition
{
    Always,

    /// <summary>In the frame in which the player presses one of the clip's inputs.</summary>
    Input,
    Never,
}

/// <summary>Lets timelines hear the player; the game provides it.</summary>
public interface ITimelineInputs
{
    void Subscribe(GameInput input, Action<Vector2> onPlace, Action<float> onDown);

    void Unsubscribe(GameInput input, Action<Vector2> onPlace, Action<float> onDown);
}

/// <summary>What a clip does to its timeline, and when.</summary>
public sealed class TimeMachineBehaviour
{
    private const string NoLabel = "<add label>";
    private const long Never = -1;

    /// <summary>The frame in which one of the inputs was pressed last.</summary>
    private long m_conditionInputPressed = Never;

    public static ITimelineInputs? Inputs { get; set; }

    public TimeMachineAction Action { get; set; }

    public TimeMachineCondition Condition { get; set; }

    public GameInput[] ConditionInputs { get; set; } = [];

    public string MarkerToJumpTo { get; set; } = "";

    public string MarkerLabel { get; set; } = "";

    public float TimeToJumpTo { get; set; }

    /// <summary>Whether the clip has done what it does only once.</summary>
    public bool ClipExecuted { get; set; }

    public bool ConditionMet => Condition == TimeMachineCondition.Always || (Condition == TimeMachineCondition.Input && m_conditionInputPressed == Engine.Time.FrameNumber);

    /// <summary>Says in short what the clip does.</summary>
    public string Describe() => Action switch
    {
        TimeMachineAction.Marker => "● " + OrHint(MarkerLabel),
        TimeMachineAction.JumpToTime => "↩ t:" + TimeToJumpTo.ToString(CultureInfo.InvariantCulture),
        TimeMachineAction.JumpToMarker => "↩\uFE0E ●:" + OrHint(MarkerToJumpTo),
        TimeMachineAction.JumpToEnd => "↩ ->: " + OrHint(MarkerLabel),
        _ => "||",
    };

    internal void Listen()
    {
        if (Condition == TimeMachineCondition.Input)
        {
            Array.ForEach(ConditionInputs, input => Inputs?.Subscribe(input, OnPressed, OnPressed));
        }
    }

    internal void StopListening()
    {
        if (Condition == TimeMachineCondition.Input)
        {
            Array.ForEach(ConditionInputs, input => Inputs?.Unsubscribe(input, OnPressed, OnPressed));
        }
    }

    private static string OrHint(string label) => label.Length == 0 ? NoLabel : label;

    private void OnPressed(Vector2 place) => m_conditionInputPressed = Engine.Time.FrameNumber;

    private void OnPressed(float value) => m_conditionInputPressed = Engine.Time.FrameNumber;
}
