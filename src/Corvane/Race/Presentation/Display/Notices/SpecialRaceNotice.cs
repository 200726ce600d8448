using Corvane.Localisation;
using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Says before the start what there is to do in a race that is more than a race, and at its end how much of it was done.</summary>
public sealed class SpecialRaceNotice : Component
{
    /// <summary>Where the results stand: shows what was done, if there was a task.</summary>
    private readonly Text? m_resultText;
    private readonly SceneObject? m_resultPlate;

    protected override void Start()
    {
        if (m_resultText.OrNull() is { } text && SessionManager.CurrentSession is { } session)
        {
            text.Content = SpecialRaceTask.Current is { } task ? StringTable.GetString(task.Result, task.Count(session)) : "";
            m_resultPlate.OrNull()?.SetActive(text.Content.Length > 0);
        }
    }

    protected override void OnEnable() => QXEventDispatch.RegisterInterest("OnRaceIntroEnded", this);

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnRaceIntroEnded()
    {
        string? instruction = SpecialRaceTask.Current?.Instruction ?? (SessionManager.CurrentSession?.RaceMode == RaceMode.TimeTrial1P ? "RACE_TASK_TIME_TRIAL" : null);
        if (instruction is not null)
        {
            InfoBar.Instance.OrNull()?.ShowMissionInfoBar(StringTable.GetString(instruction));
        }
    }
}
