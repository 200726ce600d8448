using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>
/// Players are called what their games say when they want to race. The first name is no change. The first changes are free; each one after that has to be bought
/// beforehand, else the old name stays.
/// </summary>
internal static class NameRule
{
    /// <summary>Takes over the name that a game tells, if it may, and returns the one that others see; null for none.</summary>
    public static string? Take(Call call, string? told)
    {
        string? name = call.Game.Names.Clean(told);
        if (name is null || !call.Game.Names.Fits(name) || name == call.State.PlayerName)
        {
            return call.State.PlayerName;
        }
        var change = new StateChange(call.Account);
        if (!string.IsNullOrEmpty(call.State.PlayerName))
        {
            PlayerCounter changes = call.State.Counter(Counters.NameEntries);
            if (changes.Value >= call.Game.Settings.FreeNameEntries)
            {
                if (call.Account.BoughtNames == 0)
                {
                    return call.State.PlayerName;
                }
                call.Account.BoughtNames--;
            }
            changes.Value++;
        }
        call.State.PlayerName = name;
        change.Finish(UpdateTypes.RenamePlayer, call.Now, evenIfEmpty: false);
        return name;
    }

    public static void Buy(Call call)
    {
        call.Pay(StoreBundles.PlayerRenameToken);
        call.Account.BoughtNames++;
    }
}
