using Corvane.Localisation;
using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Tells at the end of a special race how much was done of what there was to do, and whether that was all.</summary>
public sealed class SpecialRaceResult : Component
{
    public Bindable<bool> HadTask { get; } = new();

    public Bindable<string> Result { get; } = new("");

    /// <summary>There was something to reach, and the player did.</summary>
    public Bindable<bool> IsDone { get; } = new();

    protected override void OnEnable()
    {
        if (SpecialRaceTask.Current is not { } task)
        {
            return;
        }
        int count = task.Count(RaceScene.Session);
        int? goal = RaceScene.Player is { } racer ? task.Goal?.Invoke(racer) : null;
        (HadTask.Value, IsDone.Value) = (true, count >= goal);
        Result.Value = StringTable.GetString(task.Result, count < goal ? StringTable.GetString(Strings.LABEL_X_OF_Y, count, goal) : StringTable.GetString(Strings.NUMBER_INTEGER, count));
    }
}
