using Server.Accounts;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>What comes about by itself as time passes.</summary>
internal static class TimeRules
{
    /// <summary>Milliseconds by which waits end early that the game counts, too: it asks as soon as it thinks that the time is up.</summary>
    public const long Tolerance = 2000;

    /// <summary>The end of a wait, which is never further away than the wait is long: the clock may have been wrong when it began.</summary>
    public static long EndOf(Call call, long end, long length) => Math.Min(end, call.Now + length);

    /// <summary>Brings an account up to now.</summary>
    public static void CatchUp(Call call)
    {
        var change = new StateChange(call.Account);
        Belongings.CatchUp(call);
        ChestRules.CatchUp(call);
        QuestRules.CatchUp(call);
        GiftRules.CatchUp(call);
        EventRules.CatchUp(call);
        SeasonRules.CatchUp(call);
        GoalRules.CatchUp(call);
        call.State.Consent?.LastAgeSetTime = EndOf(call, call.State.Consent.LastAgeSetTime, 0);
        change.Finish(UpdateTypes.AccountMaintenance, call.Now, evenIfEmpty: false);
    }
}
