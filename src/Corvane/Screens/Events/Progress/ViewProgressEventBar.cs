using System.Globalization;
using Corvane.Data.Rewards;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Events;

/// <summary>The way through a live event: a mark for each step, all equally far apart.</summary>
public sealed class ViewProgressEventBar : ViewBase<ViewProgressEventBarParameters>
{
    private readonly ViewProgressBarYardstick? m_yardStickTemplate;
    private readonly List<ViewProgressBarYardstick> m_spawnedYardsticks = [];
    private IReadOnlyList<RewardScheduleDefinition> m_steps = [];

    /// <summary>How much of the way the steps take that are reached.</summary>
    public Bindable<float> FullyCompleteNormalisedPercent { get; } = new();

    /// <summary>How far the step under way has come; above 1 after the last one.</summary>
    public Bindable<float> CurrentProgressPercent { get; } = new();

    public Bindable<float> CurrentProgressNormalisedPercent { get; } = new();

    public Bindable<string> CurrentProgressString { get; } = new("");

    public void Refresh(int score, int numberOfRewardsToClaim)
    {
        int reached = m_steps.Count(step => step.Requirement <= score);
        for (int i = m_spawnedYardsticks.Count - 1, unclaimed = numberOfRewardsToClaim; i >= 0; i--)
        {
            m_spawnedYardsticks[i].Refresh(score);
            m_spawnedYardsticks[i].Unclaimed.Value = i < reached && unclaimed-- > 0;
        }
        float progress = ProgressOf(Math.Min(reached, m_steps.Count - 1), score);
        FullyCompleteNormalisedPercent.Value = m_steps.Count == 0 ? 0 : (float)reached / m_steps.Count;
        (CurrentProgressPercent.Value, CurrentProgressNormalisedPercent.Value) = (progress, Maths.Clamp01(progress));
        CurrentProgressString.Value = string.Create(CultureInfo.CurrentCulture, $"{progress * 100:#,0.00}%");
    }

    protected override void OnSetup(ViewProgressEventBarParameters parameters)
    {
        m_steps = parameters.RewardScheduleDefinitions;
        m_spawnedYardsticks.ForEach(mark => EngineObject.Destroy(mark.SceneObject));
        m_spawnedYardsticks.Clear();
        for (int i = 0; m_yardStickTemplate != null && i < m_steps.Count; i++)
        {
            ViewProgressBarYardstick mark = EngineObject.Instantiate(m_yardStickTemplate, Transform);
            mark.Setup(new ViewProgressBarYardstickParameters(parameters.CurrentScore, m_steps[i].Requirement, RequirementBefore(i), (float)i / m_steps.Count, (i + 1f) / m_steps.Count));
            m_spawnedYardsticks.Add(mark);
        }
        Refresh(parameters.CurrentScore, parameters.NumberOfRewardsToClaim);
    }

    private int RequirementBefore(int step) => step == 0 ? 0 : m_steps[step - 1].Requirement;

    private float ProgressOf(int step, int score)
    {
        if (step < 0)
        {
            return 0;
        }
        int low = RequirementBefore(step), high = m_steps[step].Requirement;
        return low == high ? 1 : (score - low) / (float)(high - low);
    }
}
