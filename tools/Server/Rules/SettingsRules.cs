using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>What a player says of themselves, and what they have seen.</summary>
internal static class SettingsRules
{
    private const int WordLength = 32;

    public static void SetFlag(Call call, SetFlagRequest request)
    {
        Call.Require(Enum.IsDefined(request.Flag), ErrorCodes.InvalidParameters);
        call.State.Flag(request.Flag).Value = request.Value;
    }

    public static void SetLegalData(Call call, SetLegalDataRequest request)
    {
        ConsentState consent = call.State.Consent ??= new ConsentState();
        if (request.Age > 0 && request.Age != consent.Age)                  // each consent repeats the age
        {
            (consent.Age, consent.LastAgeSetTime) = (request.Age, call.Now);
        }
        (consent.LastConsentedAge, consent.LastConsentedTargetAge) = (request.LastConsentedAge, request.LastConsentedTargetAge);
        (consent.LastConsentedLegalVersion, consent.LastConsentedCountryVersion) = (request.LastConsentedLegalVersion, request.LastConsentedCountryVersion);
    }

    public static void SetAnalyticsConsent(Call call, SetAnalyticsConsentDataRequest request) => (call.State.Analytics ??= new AnalyticsState()).ConsentState = request.ConsentState;

    public static void SetAnalyticsSession(Call call, SetAnalyticsSessionDataRequest request)
    {
        AnalyticsState analytics = call.State.Analytics ??= new AnalyticsState();
        (analytics.BootCount, analytics.SessionNumber, analytics.SessionId) = (request.BootCount, request.SessionNumber, request.SessionId);
    }

    public static Result SetNotifications(Call call, NotificationSettingsRequest request)
    {
        foreach (NotificationSetting setting in (request.Settings ?? []).OfType<NotificationSetting>().Where(setting => Enum.IsDefined(setting.Category)))
        {
            call.Account.NotificationSettings.RemoveAll(kept => kept.Category == setting.Category);
            call.Account.NotificationSettings.Add(setting);
        }
        return new Result { NotificationSettingsResult = Notifications(call) };
    }

    /// <summary>What the player has chosen, and for all other kinds what holds at first.</summary>
    public static NotificationSettingsResult Notifications(Call call)
    {
        List<NotificationSetting> chosen = call.Account.NotificationSettings;
        return new NotificationSettingsResult
        {
            Settings =
            [
                .. chosen,
                .. (call.Game.Definitions.NotificationCategories ?? []).Where(kind => !chosen.Exists(setting => setting.Category == kind!.NotificationCategory))
                    .Select(kind => new NotificationSetting { Category = kind!.NotificationCategory, Enabled = kind.EnabledDdefault }),
            ],
        };
    }

    /// <summary>A lesson that is done stays done.</summary>
    public static void CompleteLessons(Call call, SetFTUEPhasesComplete request)
    {
        foreach (FTUEPhase phase in request.Phases ?? [])
        {
            int bit = Call.Require(call.Game.Definitions.FtuePhases?.FirstOrDefault(one => one?.FtuePhase == phase), ErrorCodes.InvalidParameters).BitfieldIndex;
            Lessons(call)[bit / WordLength] |= 1 << (bit % WordLength);
        }
    }

    public static void CompleteAllLessons(Call call) => Array.Fill(Lessons(call), -1);

    /// <summary>Takes the notices that the player has seen off the list.</summary>
    public static void MarkSeen(Call call, MarkClientNotificationsSeenRequest request) =>
        call.State.ClientNotifications = [.. (call.State.ClientNotifications ?? []).Where(notice => request.ClientNotifications?.Any(seen =>
            seen?.ClientNotificationCategory == notice!.ClientNotificationCategory && seen.Payload == notice.Payload) != true)];

    /// <summary>One bit for each lesson.</summary>
    private static int[] Lessons(Call call)
    {
        FTUE tutorial = call.State.Ftue ??= new FTUE();
        int words = Math.Max(1, call.Game.Settings.FtuePhaseBitfieldSize / WordLength);
        if (tutorial.CompletedPhases is not { } completed || completed.Length < words)
        {
            tutorial.CompletedPhases = [.. tutorial.CompletedPhases ?? [], .. new int[words - (tutorial.CompletedPhases?.Length ?? 0)]];
        }
        return tutorial.CompletedPhases;
    }
}
