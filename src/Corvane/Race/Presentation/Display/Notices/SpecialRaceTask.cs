using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>What there is to do in a race that is more than a race.</summary>
/// <param name="Modifier">What makes the race special.</param>
/// <param name="Instruction">The text that says what to do.</param>
/// <param name="Result">The text that says at the end how much was done.</param>
/// <param name="Count">How much was done until now.</param>
/// <param name="Goal">How much there was to do; null where more is always better.</param>
/// <param name="Icon">Stands beside the count during the race; null where a display of its own shows it.</param>
public sealed record SpecialRaceTask(GameplayModifier Modifier, string Instruction, string Result, Func<Session, int> Count, Func<Character, int?>? Goal = null, string? Icon = null)
{
    private static readonly SpecialRaceTask[] s_all =
    [
        new(GameplayModifier.SpeedGates, "RACE_TASK_SPEED_GATES", "RACE_DONE_SPEED_GATES", session => session.CurrentRunData.SpeedGateHits, Icon: "icon_speed"),
        new(GameplayModifier.GrimbotBlast, "RACE_TASK_GRIMBOT_BLAST", "RACE_DONE_GRIMBOT_BLAST", session => session.CurrentRunData.GetRunStat("Destroyed.Grimbot", session.ScoringKey),
            racer => racer.TryGetModifierEvent(out GrimbotBlastLeaderEvent? machines) ? machines.TargetBuildUp : null),
        new(GameplayModifier.Collectables, "RACE_TASK_COLLECTABLES", "RACE_DONE_COLLECTABLES", session => session.CurrentRunData.GetRunStat("Collected.Collectable", session.ScoringKey),
            racer => racer.TryGetModifierEvent(out CollectablesLeaderEvent? things) ? things.Configuration.ContentCount : null),
        new(GameplayModifier.SlipstreamMayhem, "RACE_TASK_SLIPSTREAM_MAYHEM", "RACE_DONE_SLIPSTREAM_MAYHEM", session => session.CurrentRunData.GetRunStat("SlipstreamMayhem", "TimeInSeconds"), Icon: "icon_clock"),
    ];

    /// <summary>The task of the present race, or null.</summary>
    public static SpecialRaceTask? Current => Array.Find(s_all, static task => RaceScene.Rules.IsGameplayModifierActive(task.Modifier));
}
