using Server.Accounts;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>What comes about by itself as time passes.</summary>
internal static class TimeRules
{
    /// <summary>Brings an account up to now.</summary>
    public static void CatchUp(Call call)
    {
        var change = new StateChange(call.Account);
        change.Finish(UpdateTypes.AccountMaintenance, call.Now, evenIfEmpty: false);
    }
}
