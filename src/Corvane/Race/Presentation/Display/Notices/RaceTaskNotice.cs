using Corvane.Localisation;
using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Says in one sentence what there is to do in this kind of race, while the racers stand on the grid.</summary>
public sealed class RaceTaskNotice : Component
{
    protected override void OnEnable() => QXEventDispatch.RegisterInterest(EventNames.OnRaceIntroEnded, this);

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnRaceIntroEnded() => InfoBar.Instance!.ShowMissionInfoBar(TaskOf(RaceScene.Session));

    private static string TaskOf(Session session) => (SpecialRaceTask.Current, session.RaceMode) switch
    {
        ({ } special, _) => StringTable.GetString(special.Instruction),
        (_, RaceMode.TimeTrial1P) => StringTable.GetString("RACE_TASK_TIME_TRIAL"),
        (_, RaceMode.Solo4P) => StringTable.GetString("RACE_TASK_SOLO"),
        _ => StringTable.GetString("RACE_TASK_TEAMS", session.RivalLeader?.Name ?? ""),
    };
}
