using System.Globalization;
using Corvane.Data.Rewards;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Events;

/// <summary>The way through a live event: a mark for each step, all equally far apart.</summary>
public sealed class ViewProgressEventBar : ViewBase<ViewProgressEventBarParameters>
{
    private readonly string m_yardStickTemplate = "";
    private readonly List<ViewProgressBarYardstick> m_spawnedYardsticks = [];
    private IReadOnlyList<RewardScheduleDefinition> m_steps = [];
    private int m_score = -1;

    /// <summary>How much of the way the steps take that are reached.</summary>
    public Bindable<float> FullyCompleteNormalisedPercent { get; } = new();

    /// <summary>The same with what the player has of the next one.</summary>
    public Bindable<float> Share { get; } = new();

    /// <summary>How far the step under way has come; above 1 after the last one.</summary>
    public Bindable<float> CurrentProgressPercent { get; } = new();

    public Bindable<string> CurrentProgressString { get; } = new("");

    public void Refresh(int score, int numberOfRewardsToClaim)
    {
        int reached = m_steps.Count(step => step.Requirement <= score);
        for (int i = m_spawnedYardsticks.Count - 1, unclaimed = numberOfRewardsToClaim; i >= 0; i--)
        {
            m_spawnedYardsticks[i].Refresh(score, isWaiting: i < reached && unclaimed-- > 0);
        }
        if (score == m_score)
        {
            return;
        }
        m_score = score;
        float progress = ProgressOf(Math.Min(reached, m_steps.Count - 1), score);
        FullyCompleteNormalisedPercent.Value = m_steps.Count == 0 ? 0 : (float)reached / m_steps.Count;
        Share.Value = m_steps.Count == 0 ? 0 : Math.Min(1, (reached + Maths.Clamp01(progress)) / m_steps.Count);
        CurrentProgressPercent.Value = progress;
        CurrentProgressString.Value = string.Create(CultureInfo.CurrentCulture, $"{progress * 100:#,0.00}%");
    }

    protected override void OnSetup(ViewProgressEventBarParameters parameters)
    {
        (m_steps, m_score) = (parameters.RewardScheduleDefinitions, -1);
        m_spawnedYardsticks.ForEach(mark => EngineObject.Destroy(mark.SceneObject));
        m_spawnedYardsticks.Clear();
        for (int i = 0; m_yardStickTemplate.Length > 0 && i < m_steps.Count; i++)
        {
            ViewProgressBarYardstick mark = EngineObject.Instantiate(Engine.Resources.Load<SceneObject>(m_yardStickTemplate)!, Transform).GetComponent<ViewProgressBarYardstick>()!;
            mark.Setup(new ViewProgressBarYardstickParameters(parameters.CurrentScore, m_steps[i].Requirement, RequirementBefore(i), (i + 1f) / m_steps.Count, m_steps[i].Reward));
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
