using Protocol;
using Server.Accounts;
using Server.Game;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>How the game learns what has changed in its player's state, and sees the whole of it.</summary>
internal static class UpdateRules
{
    /// <summary>Everything that the game has not confirmed yet, in order: a later change counts on the earlier ones.</summary>
    public static Result AllUnseen(Call call) => new() { StateUpdates = call.State.UnseenUpdates is { Length: > 0 } unseen ? unseen : null };

    public static Result GetUpdates(Call call, GetUpdatesRequest request)
    {
        Result result = AllUnseen(call);
        byte[] schedules = EventCalendarRules.Schedules(call);
        if (ContentChecksum.Of(schedules) != request.EventSchedulesCRC)
        {
            (result.EventSchedules, result.EventSchedulesCRC) = (schedules, ContentChecksum.Of(schedules));
        }
        return result;
    }

    public static Result Acknowledge(Call call, AckUpdatesRequest request)
    {
        ILookup<bool, PlayerStateUpdate?> updates = (call.State.UnseenUpdates ?? []).ToLookup(update => request.UpdateIds?.Contains(update!.UpdateId) == true);
        call.State.UnseenUpdates = [.. updates[false]];
        call.Account.LastSeen = updates[true].LastOrDefault() ?? call.Account.LastSeen;
        return new Result();
    }

    public static Result Refresh(Call call, PlayerStateRefreshRequest request) =>
        new() { PlayerStateRefreshResult = new PlayerStateRefreshResult { PlayerState = Snapshot(call.State) } };

    public static Result ShowProfile(Call call, PlayerProfileRequest request)
    {
        PlayerState? shown = call.Server.Accounts.Find(request.AccountId) is { } player ? ForOthers(player) : call.Server.InventedDrivers.Find(request.AccountId);
        return new Result { PlayerProfileResult = new PlayerProfileResult { PlayerState = Call.Require(shown, ErrorCodes.PlayerNotFound) } };
    }

    /// <summary>The state for its own player. Updates under way reach the game by themselves.</summary>
    public static PlayerState Snapshot(PlayerState state)
    {
        PlayerState snapshot = state.Copy();
        snapshot.UnseenUpdates = null;
        return snapshot;
    }

    /// <summary>A player's state without what is nobody else's business.</summary>
    public static PlayerState ForOthers(Account player)
    {
        PlayerState shown = player.CopySettledState();
        (shown.UnseenUpdates, shown.Consent, shown.ClientNotifications, shown.Analytics, shown.ExperimentGroupId) = (null, null, null, null, null);
        return shown;
    }
}
