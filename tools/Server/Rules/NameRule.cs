using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>
/// Players are called what their games say: at once, or, if a game cannot, when it wants to race. The first name is no change. The first changes are free; each
/// one after that has to be bought beforehand, else the old name stays.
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
        if (!TryChange(call, name))
        {
            change.Undo();
            return call.State.PlayerName;
        }
        change.Finish(UpdateTypes.RenamePlayer, call.Now, evenIfEmpty: false);
        return name;
    }

    /// <summary>Refuses a name that does not fit, or is not paid for.</summary>
    public static void Rename(Call call, PlayerRenameRequest request)
    {
        string? name = call.Game.Names.Clean(request.PlayerName);
        Call.Require(name is not null && call.Game.Names.Fits(name), ErrorCodes.InvalidParameters);
        Call.Require(name == call.State.PlayerName || TryChange(call, name!), ErrorCodes.ResourceInsufficientAmount);
    }

    private static bool TryChange(Call call, string name)
    {
        if (!string.IsNullOrEmpty(call.State.PlayerName))
        {
            PlayerCounter changes = call.State.Counter(Counters.NameEntries);
            if (changes.Value >= call.Game.Settings.FreeNameEntries)
            {
                if (call.Account.BoughtNames == 0)
                {
                    return false;
                }
                call.Account.BoughtNames--;
            }
            changes.Value++;
        }
        call.State.PlayerName = name;
        return true;
    }

    public static void Buy(Call call)
    {
        call.Pay(StoreBundles.PlayerRenameToken);
        call.Account.BoughtNames++;
    }
}
