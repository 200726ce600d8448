using System.Globalization;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Events;

/// <summary>The mark of a step at its end of the bar: how much it takes, what it brings, and whether that was taken.</summary>
public sealed class ViewProgressBarYardstick : ViewBase<ViewProgressBarYardstickParameters>
{
    private readonly ViewReward? m_rewardView;
    private ViewProgressBarYardstickParameters m_viewParameters = new(0, 0, 0, 0, 0);

    public Bindable<string> CurrentScore { get; } = new("");

    public Bindable<string> TargetScore { get; } = new("");

    public Bindable<bool> IsComplete { get; } = new();

    /// <summary>Whether the player is on the way to this very step.</summary>
    public Bindable<bool> ShowScore { get; } = new();

    /// <summary>It is reached, and what it brings has not been taken yet.</summary>
    public Bindable<bool> Unclaimed { get; } = new();

    public Bindable<bool> IsClaimed { get; } = new();

    public void Refresh(int score, bool isWaiting = false)
    {
        int target = m_viewParameters.TargetScore;
        (IsComplete.Value, Unclaimed.Value, IsClaimed.Value) = (score >= target, score >= target && isWaiting, score >= target && !isWaiting);
        ShowScore.Value = score < target && score > m_viewParameters.PreviousYardstickTargetScore;
        CurrentScore.Value = ShowScore ? Number(score) : CurrentScore.Value;
    }

    protected override void OnSetup(ViewProgressBarYardstickParameters parameters)
    {
        m_viewParameters = parameters;
        RectTransform.AnchorMin = RectTransform.AnchorMax = new Vector2(parameters.End, 0.5f);
        TargetScore.Value = Number(parameters.TargetScore);
        m_rewardView.OrNull()?.Show(parameters.Reward);
        Refresh(parameters.CurrentScore);
    }

    private static string Number(int number) => number.ToString("n0", CultureInfo.CurrentCulture);
}
