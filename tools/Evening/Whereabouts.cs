using System.Globalization;
using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Engine;
using Quillon;
using Tarvo.Enums;

/// <summary>Where the player is, and what it did to get there.</summary>
internal sealed class Whereabouts
{
    /// <summary>So many steps back are told.</summary>
    private const int Steps = 25;

    private readonly Queue<string> m_steps = new();

    private static string Page =>
        $"{MenuSystem.Instance.CurrentPage?.SceneName ?? "no page"} ({MenuSystem.Instance.CurrentState}), {DialogSystem.Instance.CurrentPage?.SceneName ?? "no dialog"} ({DialogSystem.Instance.CurrentState}), "
            + $"overlays {string.Join(' ', Enum.GetValues<OverlayPageIdentifier>().Where(OverlaySystem.Instance.IsOpen))}, selected {NameOf(EventSystem.Current?.SelectedObject)}";

    private static string Flow => GameFlow.Instance is not { RaceFlowInProgress: true } flow ? "no race"
        : flow.RaceEnding ? "leaves the race" : flow.RaceLoadingInProgress ? "loads the race" : flow.RaceInProgress ? "in the race" : "on the way to the race";

    /// <summary>Notes what the player does, and where.</summary>
    public void Note(string step)
    {
        if (m_steps.Count == Steps)
        {
            m_steps.Dequeue();
        }
        m_steps.Enqueue(string.Create(CultureInfo.InvariantCulture, $"{Time.UnscaledNow,9:F1} {step} on {Page}; {Flow}"));
    }

    public string Tell() => $"{Page}; {Flow}\n{TellRace()}\nThe way there:\n{string.Join('\n', m_steps)}";

    private static string TellRace()
    {
        if (SessionManager.CurrentSession is not { } race)
        {
            return "There is no session";
        }
        string racers = string.Join(", ", (RaceCharactersManager.Instance.OrNull()?.Participants ?? []).Select(racer =>
            string.Create(CultureInfo.InvariantCulture, $"{racer.CharacterID} {RaceWorldInformation.Instance!.GetCharacterDistanceFromEnd(racer.CharacterSessionIndex):F0} m{(racer.SessionPlayer!.FinishedRace ? " through" : "")}")));
        return string.Create(CultureInfo.InvariantCulture, $"{race.GameState}, connection {race.Connection.State} and {race.Connection.Status}, player's place {race.CurrentRunData.LocalPlayerPositionData?.Position}, ")
            + string.Create(CultureInfo.InvariantCulture, $"{(race.FixedServerTimeMilliseconds - race.StartTimeMilliseconds) / 1000.0:F1} s driven, ends at {(race.EndTimeMilliseconds - race.StartTimeMilliseconds) / 1000.0:F1} s, {(TimeScaler.IsTimePaused() ? "paused" : "time runs")}; left to drive: {racers}");
    }

    /// <summary>Tells a control by the names of what it lies in and by its first text.</summary>
    public static string NameOf(SceneObject? control)
    {
        if (control.OrNull() is null)
        {
            return "nothing";
        }
        var names = new List<string>();
        for (Transform? one = control!.Transform; one is not null; one = one.Parent)
        {
            names.Insert(0, one.SceneObject.Name);
        }
        string text = control.GetComponentInChildren<LocalisedUIString>() is { } label ? $" {label.Identifier}" : "";
        return string.Join('/', names.Where(name => name != "").Distinct()) + text;
    }
}
