using System.Collections;
using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Data.Rewards;
using Corvane.Meta.Economy;
using Corvane.Platform;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>The gifts of the day beside each other. When all are taken, it tells when there are new ones.</summary>
public sealed class DailyFreeGiftWidget : Component
{
    private static bool s_haveShownPopulateAnimation;

    private readonly FreeGiftType m_trackedFreeGiftType = FreeGiftType.DailyFreeGift;
    private readonly string m_freeGiftTemplate = "daily_gift";
    private readonly Transform m_giftContentRoot = null!;

    /// <summary>Stands behind the gifts.</summary>
    private readonly SceneObject m_nextGiftInRoot = null!;
    private readonly float m_staggerForPopulationInSeconds = 0.05f;
    private readonly List<ViewDailyFreeGift> m_spawnedGifts = [];
    private readonly RemainingTime m_time = new();
    private (int Cycle, int Score, int Gifts) m_shown;
    private bool m_isCollecting;

    public Bindable<bool> CurrentCycleIsComplete { get; } = new();

    /// <summary>How long until there are new gifts.</summary>
    public Bindable<string> CycleRefreshTime { get; } = new("");

    private FreeGiftState State => FreeGiftManager.GetFreeGiftState(m_trackedFreeGiftType);

    /// <summary>Tells what comes next.</summary>
    public void Action_ShowNextGift() => DialogSystem.Instance.ShowPage(DialogPageIdentifier.giveaway, new GiveawayDialogParameters(m_trackedFreeGiftType));

    protected override void OnEnable()
    {
        (m_shown, m_isCollecting) = (default, false);
        QXEventDispatch.RegisterInterest(EventNames.FreeGiftsStateUpdated, this);
        StartRoutine(Look());
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_FreeGiftsStateUpdated(FreeGiftType type) => RefreshGifts();

    private IEnumerator Look()
    {
        for (var second = new WaitForRealSeconds(1); ;)
        {
            RefreshGifts();
            yield return second;
        }
    }

    private void RefreshGifts()
    {
        if (m_isCollecting)
        {
            return;
        }
        FreeGiftState state = State;
        int gifts = AppFlow.Offline || !FreeGiftManager.IsFreeGiftAvailable(m_trackedFreeGiftType) ? 0 : FreeGiftsDefinition.Get(m_trackedFreeGiftType)!.NumberOfGiftsPerCycle;
        CurrentCycleIsComplete.Value = gifts > 0 && state.CycleScore >= gifts;
        CycleRefreshTime.Value = CurrentCycleIsComplete ? m_time.Write(state.GetPredictedRefreshDate() - ServerTime.CurrentTime) : "";
        if (m_shown != (state.CycleIndex, state.CycleScore, gifts))
        {
            m_shown = (state.CycleIndex, state.CycleScore, gifts);
            SetupGifts(gifts > 0 ? FreeGiftManager.GetCurrentCycleGifts(m_trackedFreeGiftType) : []);
        }
    }

    private void SetupGifts(IReadOnlyList<RewardScheduleDefinition> gifts)
    {
        while (m_spawnedGifts.Count < gifts.Count)
        {
            ViewDailyFreeGift gift = Instantiate(Engine.Resources.Load<SceneObject>(m_freeGiftTemplate)!, m_giftContentRoot).GetComponent<ViewDailyFreeGift>()!;
            m_spawnedGifts.Add(gift);
            gift.SceneObject.Name = $"Gift {m_spawnedGifts.Count}";
        }
        m_nextGiftInRoot.Transform.SiblingIndex = m_spawnedGifts.Count;
        for (int i = 0; i < m_spawnedGifts.Count; i++)
        {
            ViewDailyFreeGift gift = m_spawnedGifts[i];
            gift.SetActive(i < gifts.Count && !CurrentCycleIsComplete);
            if (i < gifts.Count)
            {
                Show(gift, gifts[i], i);
            }
        }
        if (!s_haveShownPopulateAnimation && gifts.Count > 0 && !CurrentCycleIsComplete)
        {
            s_haveShownPopulateAnimation = true;
            StartRoutine(StaggerAppearance());
        }
    }

    private void Show(ViewDailyFreeGift view, RewardScheduleDefinition gift, int place)
    {
        var parameters = new ViewDailyFreeGiftParameters
        {
            TrackedFreeGiftState = State,
            GiftDefinition = gift,
            GiftCycleIndex = place,
            IsEmpty = CurrentCycleIsComplete,
            CollectGiftCallback = CollectCurrentGift,
        };
        if (view.Collectable && view.IsActiveAndEnabled && place < State.CycleScore)
        {
            view.AnimateStateChange(parameters);
        }
        else
        {
            view.Refresh(parameters);
        }
    }

    /// <summary>The first time that home is seen, the gifts come one after the other.</summary>
    private IEnumerator StaggerAppearance()
    {
        m_spawnedGifts.ForEach(static gift => gift.SetActive(false));
        foreach (ViewDailyFreeGift gift in m_spawnedGifts)
        {
            gift.SetActive(true);
            yield return new WaitForRealSeconds(m_staggerForPopulationInSeconds);
        }
    }

    private void CollectCurrentGift(ViewDailyFreeGift gift)
    {
        if (!gift.Collectable || !FreeGiftManager.IsFreeGiftCollectable(m_trackedFreeGiftType))
        {
            Action_ShowNextGift();
        }
        else if (!m_isCollecting)
        {
            m_isCollecting = true;
            GiftOpening.Collect(m_trackedFreeGiftType, _ =>
            {
                m_isCollecting = false;
                if (IsActiveAndEnabled)
                {
                    RefreshGifts();
                }
            });
        }
    }
}
