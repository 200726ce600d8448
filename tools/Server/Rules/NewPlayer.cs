using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>What somebody has who plays online for the first time.</summary>
internal static class NewPlayer
{
    public static Account Create(GameServer server)
    {
        Call.Require(server.Accounts.MakeRoom(server.Clock.Now), ErrorCodes.ServerBusy);
        PlayerState state = server.Game.MakeOfflinePlayer();
        LendNothing(state);
        Chest welcome = state.Chest(ChestOrigin.VictorySlot0);
        (welcome.Status, welcome.UnlockedCount, welcome.ChestType, welcome.ChestCategory) = (ChestStatus.Unlocked, 1, ChestType.WelcomeChest, ChestCategory.Welcome);
        Account account = server.Accounts.Add(state, server.Clock.Now);
        TimeRules.CatchUp(new Call(server, account));
        // the game gets all of it at once
        state.UnseenUpdates = null;
        return account;
    }

    /// <summary>Practice lends everything. Online a player begins with the power-ups of the first set, which all sets hold then, and with what belongs to everybody.</summary>
    private static void LendNothing(PlayerState state)
    {
        state.CarParts = null;
        SlotsGlimlet?[] first = state.GlimletLoadouts!.First(set => set!.Type == state.ActiveGlimletLoadout)!.GlimletSlots!;
        foreach (LoadoutsGlimlet? set in state.GlimletLoadouts!)
        {
            set!.GlimletSlots = [.. first.Select(slot => slot!.Copy())];
        }
        foreach (PlayerGlimlet? glimlet in state.Glimlets!)
        {
            if (!first.Any(slot => slot!.Glimlet == glimlet!.Type))
            {
                state.Cards(glimlet!.Type).Level = 0;
            }
        }
        state.Counter(Counters.GlimletsUnlocked).Value = state.Glimlets.Count(one => state.Owns(one!.Type));
    }
}
