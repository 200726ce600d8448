/*
 * Holds a clip's settings and decides whether its condition holds in the current frame. The clip
 * calls Listen when it starts playing and StopListening when it pauses; in between, a press stores
 * the frame number. The mixer then reads ConditionMet and carries out Action itself.
 */
using System.Globalization;
using Tarvo.Enums;

namespace Quillon;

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

    /// <summary>
    /// A press in frame 120 counts in frame 120 and no longer in 121, so nothing has to be reset.
    /// </summary>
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
            // Both handlers only note the frame; the parameter type picks the overload. Without
            // Inputs nothing is subscribed.
            Array.ForEach(ConditionInputs, input => Inputs?.Subscribe(input, OnPressed, OnPressed));
        }
    }

    internal void StopListening()
    {
        // Condition, ConditionInputs and Inputs must be the same as in Listen, or the
        // subscriptions made there are not the ones removed here.
        if (Condition == TimeMachineCondition.Input)
        {
            Array.ForEach(ConditionInputs, input => Inputs?.Unsubscribe(input, OnPressed, OnPressed));
        }
    }

    private static string OrHint(string label) => label.Length == 0 ? NoLabel : label;

    private void OnPressed(Vector2 place) => m_conditionInputPressed = Engine.Time.FrameNumber;

    private void OnPressed(float value) => m_conditionInputPressed = Engine.Time.FrameNumber;
}
