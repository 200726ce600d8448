using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Says before the start what there is to do in a race that is more than a race, and at its end how much of it was done.</summary>
public sealed class SpecialRaceNotice : Component
{
    private static readonly (GameplayModifier Modifier, string Task, string Result, Func<Session, int> Count)[] s_tasks =
    [
        (GameplayModifier.SpeedGates, "RACE_TASK_SPEED_GATES", "RACE_DONE_SPEED_GATES", session => session.CurrentRunData.SpeedGateHits),
        (GameplayModifier.GrimbotBlast, "RACE_TASK_GRIMBOT_BLAST", "RACE_DONE_GRIMBOT_BLAST", session => session.CurrentRunData.GetRunStat("Destroyed.Grimbot", session.ScoringKey)),
        (GameplayModifier.Collectables, "RACE_TASK_COLLECTABLES", "RACE_DONE_COLLECTABLES", session => session.CurrentRunData.GetRunStat("Collected.Collectable", session.ScoringKey)),
        (GameplayModifier.SlipstreamMayhem, "RACE_TASK_SLIPSTREAM_MAYHEM", "RACE_DONE_SLIPSTREAM_MAYHEM", session => session.CurrentRunData.GetRunStat("SlipstreamMayhem", "TimeInSeconds")),
    ];

    /// <summary>Where the results stand: shows what was done, if there was a task.</summary>
    private readonly Text? m_resultText;
    private readonly SceneObject? m_resultPlate;

    protected override void Start()
    {
        if (m_resultText.OrNull() is { } text && SessionManager.CurrentSession is { } session)
        {
            text.Content = ResultOf(session);
            m_resultPlate.OrNull()?.SetActive(text.Content.Length > 0);
        }
    }

    protected override void OnEnable() => QXEventDispatch.RegisterInterest("OnRaceIntroEnded", this);

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private static void Show(string text) => InfoBar.Instance.OrNull()?.ShowMissionInfoBar(text);

    private static string ResultOf(Session session)
    {
        foreach ((GameplayModifier modifier, _, string result, Func<Session, int> count) in s_tasks)
        {
            if (RaceManager.Instance.OrNull()?.IsGameplayModifierActive(modifier) == true)
            {
                return StringTable.GetString(result, count(session));
            }
        }
        return "";
    }

    private void Event_OnRaceIntroEnded()
    {
        if (SessionManager.CurrentSession is { RaceMode: RaceMode.TimeTrial1P })
        {
            Show(StringTable.GetString("RACE_TASK_TIME_TRIAL"));
        }
        foreach ((GameplayModifier modifier, string task, _, _) in s_tasks)
        {
            if (RaceManager.Instance.OrNull()?.IsGameplayModifierActive(modifier) == true)
            {
                Show(StringTable.GetString(task));
            }
        }
    }
}
