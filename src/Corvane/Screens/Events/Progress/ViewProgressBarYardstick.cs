using System.Globalization;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Events;

/// <summary>The mark of a step: how much it takes, and how far the player is while it is the next one.</summary>
public sealed class ViewProgressBarYardstick : ViewBase<ViewProgressBarYardstickParameters>
{
    private ViewProgressBarYardstickParameters m_viewParameters = new(0, 0, 0, 0, 0);

    public Bindable<string> CurrentScore { get; } = new("");

    public Bindable<string> TargetScore { get; } = new("");

    public Bindable<bool> IsComplete { get; } = new();

    /// <summary>Whether the player is on the way to this very step.</summary>
    public Bindable<bool> ShowScore { get; } = new();

    public Bindable<float> MinAnchor { get; } = new();

    public Bindable<float> MaxAnchor { get; } = new();

    /// <summary>It is reached, and what it brings has not been taken yet.</summary>
    public Bindable<bool> Unclaimed { get; } = new();

    public void Refresh(int score)
    {
        int target = m_viewParameters.TargetScore;
        (TargetScore.Value, IsComplete.Value) = (Number(target), score >= target);
        ShowScore.Value = score < target && score > m_viewParameters.PreviousYardstickTargetScore;
        CurrentScore.Value = ShowScore ? Number(score) : CurrentScore.Value;
    }

    protected override void OnSetup(ViewProgressBarYardstickParameters parameters)
    {
        m_viewParameters = parameters;
        (MinAnchor.Value, MaxAnchor.Value) = (parameters.MinAnchor, parameters.MaxAnchor);
        Refresh(parameters.CurrentScore);
    }

    private static string Number(int number) => number.ToString("n0", CultureInfo.CurrentCulture);
}
