using System.Collections;
using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Meta.Economy;
using Corvane.Meta.Progress;
using Corvane.Screens.Chests;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Quests;

/// <summary>A quest with what it brings. A finished one can be collected, another one exchanged.</summary>
public sealed class QuestStateView : ViewLightweightQuestState
{
    private const float SecondsToShrink = 0.18f;

    private readonly ViewReward[] m_rewardViews = [];
    private readonly RectTransform m_scaleRoot = null!;
    private Routine? m_currentAnimation;

    /// <summary>The quest has a price at which it can be exchanged.</summary>
    public Bindable<bool> ShowRefreshButton { get; } = new();

    /// <summary>Opens what this quest alone has earned.</summary>
    public void CollectQuest()
    {
        if (IsComplete)
        {
            BundleOpeningPage.Show(callback => QuestsManager.CollectQuest(Slot, callback));
        }
    }

    public void Action_DismissQuest()
    {
        if (Quest is { } quest)
        {
            DialogSystem.Instance.ShowPage(DialogPageIdentifier.quest_refresh, new QuestRefreshDialogParameters(quest));
        }
    }

    /// <summary>Shows what is in the place now. Another quest than before takes the place of a card that shrinks away.</summary>
    public void Replace(ViewQuestStateParameters parameters)
    {
        if (Quest is null || parameters.Quest?.Quest == Quest.Quest || !IsActiveAndEnabled)
        {
            Refresh(parameters);
            return;
        }
        StopRoutine(m_currentAnimation);
        m_currentAnimation = StartRoutine(CurveSteps.Glide(SecondsToShrink, share => Scale(1 - share), () =>
        {
            Refresh(parameters);
            m_currentAnimation = StartRoutine(Grow());
        }));
    }

    /// <summary>Hides the card for some seconds, and lets it pop in with a sound. It can be used all the while.</summary>
    public void StartAppearAnimation(float delay, QXAudioTypes sound)
    {
        StopRoutine(m_currentAnimation);
        m_currentAnimation = StartRoutine(Appear(delay, sound));
    }

    protected override void OnDisable() => Scale(1);

    protected override void OnSetup(ViewQuestStateParameters parameters)
    {
        base.OnSetup(parameters);
        ShowRefreshButton.Value = Definition?.RefreshCostBundle is not (null or 0) && IsInProgress;
        IReadOnlyList<ViewRewardParameters> rewards = StoreBundleDefinition.Get(Definition?.RewardBundle ?? 0)?.GetAllRewardViewParameters(simplified: false) ?? [];
        for (int i = 0; i < m_rewardViews.Length; i++)
        {
            m_rewardViews[i].SetActive(i < rewards.Count);
            if (i < rewards.Count)
            {
                m_rewardViews[i].Refresh(rewards[i]);
            }
        }
    }

    private IEnumerator Appear(float delay, QXAudioTypes sound)
    {
        Scale(0);
        yield return new WaitForRealSeconds(delay);
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(sound);
        yield return Grow();
    }

    private IEnumerator Grow() => CurveSteps.Glide(SecondsToShrink, share => Scale(EaseUtilities.OutBack(share)));

    private void Scale(float height) => m_scaleRoot.LocalScale = new Vector3(1, Math.Max(height, 0.001f), 1);
}
