using ClientDataApi;
using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Meta.Tutorial;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;
using ResourceAmount = Corvane.Backend.Player.ResourceAmount;

namespace Corvane.Meta.Adverts;

/// <summary>A place where adverts appear, with everything that keeps them rare.</summary>
/// <param name="definition">What the game's data say about the place.</param>
/// <param name="categorySwitch">The player's flag that switches off all places of this kind.</param>
/// <param name="advertising">The platform.</param>
public sealed class Advert(AdvertsDefinition definition, Flags categorySwitch, IAdvertising advertising)
{
    private const string GameLoopsLeftKey = "_game_loops_left";
    private const string RvSeenThisLoopKey = "_rv_seen_this_loop";
    private const string DailyCountKey = "_daily_count";
    private const string LastViewedKey = "_last_viewed";

    /// <summary>The data's word for "no such limit".</summary>
    private const int None = -1;

    private int m_gameLoopsLeft = definition.InitialGameLoopPeriod;
    private bool m_rvSeenThisLoop;
    private int m_dailyCount;
    private long m_lastViewed;

    public AdvertCategoryTypes AdvertCategoryType => definition.CategoryType;

    public bool IsEnabled => definition.Enabled;

    /// <summary>What the player gets for it; null where that is no sum.</summary>
    public ResourceAmount? Reward => definition.RewardType != AdvertRewardTypes.SoftCurrencyA ? null
        : new ResourceAmount(Resource.SoftCurrencyA, (definition.TierRewards ?? []).FirstOrDefault(one => one!.Tier == Player.Tier)?.RewardValue ?? definition.DefaultRewardValue);

    private static LocalPlayerState Player => PlayerStateManager.Instance!.LocalPlayerState;

    /// <summary>Adverts with a reward are counted by the server.</summary>
    private bool TracksDailyViewsOnClient => definition.CategoryType != AdvertCategoryTypes.RewardedAdvert;

    private DateTime LastViewed => TracksDailyViewsOnClient ? DateTimeOffset.FromUnixTimeMilliseconds(m_lastViewed).UtcDateTime : LastRewarded;

    private DateTime LastRewarded => definition.LastViewedTimeStamp == 0 ? DateTime.UnixEpoch : Player.GetTimeStampState(definition.LastViewedTimeStamp).Value;

    private bool WasLastViewedToday => LastViewed.Date == ServerTime.CurrentTime.Date;

    /// <summary>Whether one may come, and the platform has one.</summary>
    public bool IsAvailable() => definition.Enabled
        && !(categorySwitch != 0 && Player.GetFlagState(categorySwitch).Value)
        && !(definition.DisableWithIAP && Player.GetCounterState(Counters.IAPCount).Value > 0)
        && FTUEManager.Instance is { } tutorial && tutorial.IsPhaseComplete(FTUEPhase.FirstRace)
        && !IsDailyLimitExceeded()
        && m_gameLoopsLeft <= 0
        && advertising.IsAvailable(definition.CategoryType);

    /// <summary>The end of the pause after the last one.</summary>
    public DateTime GetReadyAt() => definition.CooldownMinutes == None ? DateTime.UnixEpoch : LastRewarded.AddMinutes(definition.CooldownMinutes);

    /// <summary>How often one was seen today.</summary>
    public int GetDailyCount() => TracksDailyViewsOnClient ? m_dailyCount : definition.DailyViewCounter == 0 ? 0 : Player.GetCounterState(definition.DailyViewCounter).Value;

    /// <summary>How often one may be seen each day; -1 where that does not matter.</summary>
    public int GetDailyLimit() => definition.DailyLimit;

    public bool IsDailyLimitExceeded() => definition.DailyLimit != None && WasLastViewedToday && GetDailyCount() >= definition.DailyLimit;

    /// <summary>Whether one may come now, or what keeps it back.</summary>
    internal string GetDiagnosticsString()
    {
        string[] reasons =
        [
            .. definition.Enabled ? Array.Empty<string>() : ["DefinitionDisabled"], .. categorySwitch != 0 && Player.GetFlagState(categorySwitch).Value ? ["CategoryDisabled"] : Array.Empty<string>(),
            .. IsDailyLimitExceeded() ? ["DailyLimitExceeded"] : Array.Empty<string>(), .. m_gameLoopsLeft > 0 ? ["DisabledDueToGameLoops"] : Array.Empty<string>(),
        ];
        string ready = ServerTime.CurrentTime > GetReadyAt() ? "Ready" : string.Create(System.Globalization.CultureInfo.InvariantCulture, $"Ready at {GetReadyAt():u}");
        return IsAvailable() ? $"{ready}, available" : $"{ready}, not available {string.Join(' ', reasons)}".TrimEnd();
    }

    internal void SetAdvertShown()
    {
        if (definition.GameLoopPeriod != None)
        {
            m_gameLoopsLeft = definition.GameLoopPeriod;
        }
        if (TracksDailyViewsOnClient)
        {
            m_dailyCount = WasLastViewedToday ? m_dailyCount + 1 : 1;
            m_lastViewed = ServerTime.CurrentTimeMS;
        }
    }

    /// <summary>Whoever watches one for a reward has more peace from the others, once in each round.</summary>
    internal void RewardReceived()
    {
        if (!m_rvSeenThisLoop && definition.RvGameLoopDelay != None)
        {
            m_gameLoopsLeft = Math.Max(0, m_gameLoopsLeft) + definition.RvGameLoopDelay;
        }
        m_rvSeenThisLoop = true;
    }

    internal void GameLoopComplete() => (m_gameLoopsLeft, m_rvSeenThisLoop) = (m_gameLoopsLeft > 0 ? m_gameLoopsLeft - 1 : m_gameLoopsLeft, false);

    internal void Load(QXPropertyList properties)
    {
        string name = definition.Type.GetString();
        m_gameLoopsLeft = properties.AsInt(name + GameLoopsLeftKey, definition.InitialGameLoopPeriod);
        m_rvSeenThisLoop = properties.AsBool(name + RvSeenThisLoopKey);
        (m_dailyCount, m_lastViewed) = (properties.AsInt(name + DailyCountKey), properties.AsLong(name + LastViewedKey));
    }

    internal void Save(QXPropertyList properties)
    {
        string name = definition.Type.GetString();
        properties.AddProperty(name + GameLoopsLeftKey, m_gameLoopsLeft);
        properties.AddProperty(name + RvSeenThisLoopKey, m_rvSeenThisLoop);
        if (TracksDailyViewsOnClient)
        {
            properties.AddProperty(name + DailyCountKey, m_dailyCount);
            properties.AddProperty(name + LastViewedKey, m_lastViewed);
        }
    }
}
