using Corvane.Localisation;
using Corvane.Race.Net;

namespace Corvane.Race.Presentation;

/// <summary>Tells at the end of a special race how much was done of what there was to do.</summary>
public sealed class SpecialRaceResult : Component
{
    public Bindable<bool> HadTask { get; } = new();

    public Bindable<string> Result { get; } = new("");

    protected override void OnEnable()
    {
        if (SpecialRaceTask.Current is { } task)
        {
            (HadTask.Value, Result.Value) = (true, StringTable.GetString(task.Result, task.Count(RaceScene.Session)));
        }
    }
}
