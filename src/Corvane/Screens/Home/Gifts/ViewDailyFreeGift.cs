using System.Collections;
using Corvane.Backend;
using Corvane.Data.Rewards;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Home;

/// <summary>A gift of the day: taken, ready, ready after a pause, or still to come after those before it.</summary>
public sealed class ViewDailyFreeGift : ViewBase<ViewDailyFreeGiftParameters>
{
    private readonly RectTransform m_scaleRoot = null!;
    private readonly float m_animationPhaseTimeSeconds = 0.12f;
    private readonly ViewReward m_rewardView = null!;
    private readonly RemainingTime m_time = new();
    private Routine? m_pause;

    public Bindable<bool> Empty { get; } = new();

    public Bindable<bool> Pending { get; } = new();

    /// <summary>It is this one's turn, be it after a pause.</summary>
    public Bindable<bool> Collectable { get; } = new();

    public Bindable<bool> CollectionOnCooldown { get; } = new();

    public Bindable<bool> Collected { get; } = new();

    /// <summary>How long the pause still takes.</summary>
    public Bindable<string> TimeUntilAvailable { get; } = new("");

    private ViewDailyFreeGiftParameters Gift => (ViewDailyFreeGiftParameters)ViewParameters!;

    private DateTime TimeWhenAvailable =>
        Gift.TrackedFreeGiftState.LastClaimedGiftTime.AddMinutes(FreeGiftsDefinition.Get(Gift.TrackedFreeGiftState.Type)?.ClaimCooldownMinutes ?? 0);

    public void Action_CollectGift() => Gift.CollectGiftCallback(this);

    /// <summary>Turns over, as what it is from now on.</summary>
    public void AnimateStateChange(ViewDailyFreeGiftParameters changed) => StartRoutine(AnimateToNewState(changed));

    protected override void OnSetup(ViewDailyFreeGiftParameters parameters)
    {
        m_rewardView.Show(parameters.GiftDefinition.Reward);
        int turn = parameters.TrackedFreeGiftState.CycleScore;
        Empty.Value = parameters.IsEmpty;
        Collected.Value = !parameters.IsEmpty && parameters.GiftCycleIndex < turn;
        Collectable.Value = !parameters.IsEmpty && parameters.GiftCycleIndex == turn;
        Pending.Value = !parameters.IsEmpty && parameters.GiftCycleIndex > turn;
        LookAtClock();
    }

    protected override void OnEnable() => LookAtClock();

    protected override void OnDisable() => m_scaleRoot.LocalScale = Vector3.One;

    private void LookAtClock()
    {
        StopRoutine(m_pause);
        CollectionOnCooldown.Value = false;
        if (Collectable && IsActiveAndEnabled)
        {
            m_pause = StartRoutine(Pause());
        }
    }

    private IEnumerator Pause()
    {
        var second = new WaitForRealSeconds(1);
        while (TimeWhenAvailable - ServerTime.CurrentTime is var left && left > TimeSpan.Zero)
        {
            (CollectionOnCooldown.Value, TimeUntilAvailable.Value) = (true, m_time.Write(left));
            yield return second;
        }
        CollectionOnCooldown.Value = false;
    }

    private IEnumerator AnimateToNewState(ViewDailyFreeGiftParameters changed)
    {
        yield return CurveSteps.Glide(m_animationPhaseTimeSeconds, Narrow, isBackwards: true);
        Refresh(changed);
        yield return CurveSteps.Glide(m_animationPhaseTimeSeconds, Narrow);

        void Narrow(float share) => m_scaleRoot.LocalScale = new Vector3(share, 1, 1);
    }
}
