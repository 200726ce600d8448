using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Meta;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>How many wins still bring twice the trophies, and when they do so again.</summary>
public sealed class ViewDoubleTrophyRaceReward : Component
{
    public Bindable<int> DoubleTrophyRaceRewardLeftCount { get; } = new();

    /// <summary>The next win counts double.</summary>
    public Bindable<bool> IsActive { get; } = new();

    /// <summary>They are used up, and come back.</summary>
    public Bindable<bool> IsWaiting { get; } = new();

    /// <summary>Says that the next win counts double, or how long it is until one does again.</summary>
    public Bindable<string> DoubleTrophyRaceRewardLabel { get; } = new("");

    protected override void OnEnable()
    {
        TimerManager.OnIntervalOneSecondEvent += RefreshBindables;
        RefreshBindables();
    }

    protected override void OnDisable() => TimerManager.OnIntervalOneSecondEvent -= RefreshBindables;

    private void RefreshBindables()
    {
        LocalPlayerState player = PlayerStateManager.Instance!.LocalPlayerState;
        int most = GlobalSettingsManager.DoubleTrophyRaceRewardMaxCount;
        bool waits = player.TryGetNextDoubleTrophyResetTime(GlobalSettingsManager.DoubleTrophyRaceRewardResetMinutes, out DateTime reset) && reset > ServerTime.CurrentTime;
        int left = RESTClient.IsOffline ? 0 : waits ? Math.Max(0, most - player.DoubleTrophyRaceRewardCount) : most;
        (DoubleTrophyRaceRewardLeftCount.Value, IsActive.Value) = (left, left > 0);
        IsWaiting.Value = left == 0 && waits;
        DoubleTrophyRaceRewardLabel.Value = !IsWaiting ? StringTable.GetString(Strings.LABEL_ACTIVE)
            : StringTable.GetString("LABEL_DOUBLE_TROPHIES_NEXT", TimeFormatting.LocaliseDuration(TimeSpan.FromSeconds(Math.Ceiling((reset - ServerTime.CurrentTime).TotalSeconds))));
    }
}
