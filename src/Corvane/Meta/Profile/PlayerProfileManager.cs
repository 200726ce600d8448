using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data.Profile;
using Corvane.Meta.Platform;
using Corvane.Platform;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Profile;

/// <summary>What the local player can dress the banner with, and how to do it.</summary>
public static class PlayerProfileManager
{
    /// <summary>The places for badges on a banner.</summary>
    public const int BadgeCount = 3;

    /// <summary>What a badge can be brought to, from nothing to the best.</summary>
    public static IReadOnlyList<ProfileBadgeTierDefinition> OrderedBadgeTiers => [.. ProfileBadgeTierDefinition.GetAll().OrderBy(tier => tier.Level)];

    /// <summary>The banner of racers whom the game has put together, as races know it.</summary>
    public static RaceServerAPI.ProfileLoadout? DefaultProfileLoadout => ProfileLoadoutDefinition.Get(Tarvo.Enums.ProfileLoadout.Default) is { } loadout ? new()
    {
        Title = loadout.Title,
        Frame = loadout.Frame,
        FrameColour = loadout.FrameColour,
        Pattern = loadout.Pattern,
        PatternColour = loadout.PatternColour,
        Badges = [.. loadout.Badges],
        BadgeTiers = [.. loadout.BadgeTiers],
    } : null;

    private static LocalPlayerState? Player => PlayerStateManager.Instance.OrNull()?.LocalPlayerState;

    /// <summary>Whether the player still has to earn an item. An empty place never is locked.</summary>
    public static bool IsProfileItemLocked(ProfileItem item) => item != 0 && Player?.GetProfileItemState(item).IsLocked() != false;

    /// <summary>Whether the player has looked at an item since it was earned.</summary>
    public static bool IsProfileItemSeen(ProfileItem item) =>
        ProcessManager.GetSystemSafe<ClientNotificationManager>()?.IsNotificationActive(ClientNotificationCategory.NewProfileItems, (int)item) != true;

    /// <summary>The player has looked at these.</summary>
    public static void MarkProfileItemsSeen(IEnumerable<ProfileItem> items) =>
        ProcessManager.GetSystemSafe<ClientNotificationManager>()?.MarkNotificationsOfCategorySeen(ClientNotificationCategory.NewProfileItems, items.Select(item => (int)item));

    /// <summary>What the player has brought a badge to.</summary>
    public static ProfileBadgeTier GetCurrentBadgeTier(ProfileItem badge) =>
        OrderedBadgeTiers.LastOrDefault(tier => tier.Level <= LevelOf(badge))?.ProfileBadgeTier ?? 0;

    /// <summary>What the player can bring a badge to next; 0 when it is at its best.</summary>
    public static ProfileBadgeTier GetNextBadgeTier(ProfileItem badge) =>
        OrderedBadgeTiers.FirstOrDefault(tier => tier.Level > LevelOf(badge))?.ProfileBadgeTier ?? 0;

    /// <summary>Whether a badge has not come so far yet.</summary>
    public static bool IsBadgeTierLocked(ProfileItem badge, ProfileBadgeTier tier) => badge != 0 && LevelOf(badge) < (ProfileBadgeTierDefinition.Get(tier)?.Level ?? 0);

    /// <summary>Whether something on a banner still has to be earned.</summary>
    public static bool IsLoadoutLocked(ProfileLoadoutState loadout) =>
        new[] { loadout.Pattern, loadout.PatternColour, loadout.Frame, loadout.FrameColour, loadout.Title }.Any(IsProfileItemLocked)
        || loadout.Badges.Zip(loadout.BadgeTiers).Any(place => IsBadgeTierLocked(place.First, place.Second));

    /// <summary>Dresses the player's banner. The callback hears whether that worked.</summary>
    public static void SetSelectedProfileItems(ProfileLoadoutState loadout, Action<bool>? callback = null)
    {
        StateServerApi.ProfileLoadout chosen = loadout.ToRecord();
        (string Place, string Before, string After)[] changes = [.. from place in Describe(Player?.ProfileLoadout ?? new ProfileLoadoutState()).Zip(Describe(loadout))
                                                                    where place.First != place.Second
                                                                    select (place.First.Place, place.First.Name, place.Second.Name)];
        PlayerRequest.Post(
            Endpoints.ProfileLoadoutSetProfileLoadout,
            new ProfileLoadoutSetProfileLoadout { Badges = chosen.Badges, Title = chosen.Title, Frame = chosen.Frame, Pattern = chosen.Pattern },
            UpdateTypes.UpdateProfileLoadout,
            update =>
            {
                if (update is not null)
                {
                    Array.ForEach(changes, change => MetricsCollector.CustomisationAppliedEvent("profile_items", change.Place, change.Before, change.After));
                }
                callback?.Invoke(update is not null);
            });
    }

    /// <summary>The player's own banner, as races know it.</summary>
    public static RaceServerAPI.ProfileLoadout GetOwnRaceLoadout()
    {
        ProfileLoadoutState own = Player?.ProfileLoadout ?? new ProfileLoadoutState();
        return new()
        {
            Title = own.Title,
            Frame = own.Frame,
            FrameColour = own.FrameColour,
            Pattern = own.Pattern,
            PatternColour = own.PatternColour,
            Badges = own.Badges,
            BadgeTiers = own.BadgeTiers,
        };
    }

    /// <summary>What lies in each place of a banner, as statistics call it.</summary>
    private static IEnumerable<(string Place, string Name)> Describe(ProfileLoadoutState banner) =>
    [
        (nameof(ProfileItemType.ProfileTitle), banner.Title.GetString()),
        (nameof(ProfileItemType.ProfilePattern), banner.Pattern.GetString() + banner.PatternColour.GetString()),
        (nameof(ProfileItemType.ProfileFrame), banner.Frame.GetString() + banner.FrameColour.GetString()),
        .. Enumerable.Range(0, BadgeCount).Select(i => ($"{nameof(ProfileItemType.ProfileBadge)}_{i}", banner.Badges.ElementAtOrDefault(i) is not 0 and var badge ? badge.GetString() + banner.BadgeTiers.ElementAtOrDefault(i).GetString() : "None")),
    ];

    private static int LevelOf(ProfileItem badge) => Player?.GetProfileItemState(badge).GetStash(GachaCardType.ProfileBadge).Level ?? 0;
}
