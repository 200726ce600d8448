using System.Collections;
using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Rewards;

/// <summary>
/// Shows what the player has of something, and counts up by what has just come: first the plain reward, then what has multiplied it, then what an advert
/// adds to that. Each step can be left out or ended at once.
/// </summary>
public sealed class ResourceWithDeltaView : ResourceView
{
    private readonly float m_timeToCountUpInSeconds = 1;
    private readonly QXPop? m_popper;

    /// <summary>What has come after each step.</summary>
    private readonly int[] m_deltas = new int[Enum.GetValues<Step>().Length];
    private int m_oldAmount;
    private int m_displayedAmount;
    private Action? m_countingCompleteCallback;
    private Routine? m_countingRoutine;

    private enum Step { Before, NonMultiplied, Multiplied, RewardedAdvert }

    /// <summary>What came, with its sign.</summary>
    public Bindable<string> DeltaString { get; } = new("");

    /// <param name="amount">What the player has now.</param>
    /// <param name="delta">How much of it came last.</param>
    /// <param name="knownMultiplier">How many times the plain reward that was; 0 when there is none to tell apart.</param>
    public void SetUp(ResourceAmount amount, int delta, int knownMultiplier)
    {
        SetUp(amount);
        m_oldAmount = Math.Max(0, amount.Amount - delta);
        m_deltas[(int)Step.NonMultiplied] = knownMultiplier == 0 ? 0 : delta / knownMultiplier;
        (m_deltas[(int)Step.Multiplied], m_deltas[(int)Step.RewardedAdvert]) = (delta, 2 * delta);
        ShowAmount(m_oldAmount);
        ShowDelta(Step.NonMultiplied);
    }

    /// <summary>Counts to the end of a step. The callback comes there, and never when another count takes the place of this one.</summary>
    public void StartCountingToNonMultipliedValue(Action? callback) => StartCounting(Step.NonMultiplied, callback);

    public void StartCountingToMultipliedValue(Action? callback) => StartCounting(Step.Multiplied, callback);

    public void StartCountingToRewardedAdvertValue(Action? callback) => StartCounting(Step.RewardedAdvert, callback);

    /// <summary>Shows the end of a step at once.</summary>
    public void ForceFinishNonMultipliedCounting() => ForceFinish(Step.NonMultiplied);

    public void ForceFinishMultipliedCounting() => ForceFinish(Step.Multiplied);

    public void ForceFinishRewardedAdvertCounting() => ForceFinish(Step.RewardedAdvert);

    /// <summary>Tells what is going to come, before it is counted.</summary>
    public void ShowMultipliedDelta() => ShowDelta(Step.Multiplied);

    public void ShowRewardedAdvertDelta() => ShowDelta(Step.RewardedAdvert);

    public void StopCountRoutine()
    {
        StopRoutine(m_countingRoutine);
        m_countingRoutine = null;
    }

    private void StartCounting(Step step, Action? callback)
    {
        StopCountRoutine();
        m_countingCompleteCallback = callback;
        if (SceneObject.ActiveInHierarchy)
        {
            m_countingRoutine = StartRoutine(CountTo(step));
        }
    }

    private void ForceFinish(Step step)
    {
        StopCountRoutine();
        ShowDelta(step);
        Finish(step);
    }

    private IEnumerator CountTo(Step step)
    {
        (int from, int to) = (m_deltas[(int)step - 1], m_deltas[(int)step]);
        yield return CurveSteps.Glide(m_timeToCountUpInSeconds, share => ShowAmount(m_oldAmount + from + (int)((to - from) * share)));
        Finish(step);
    }

    private void Finish(Step step)
    {
        ShowAmount(m_oldAmount + m_deltas[(int)step]);
        m_countingCompleteCallback?.Invoke();
    }

    private void ShowDelta(Step step) => DeltaString.Value = m_deltas[(int)step].ToString("+#,0;-#,0;0", CultureInfo.CurrentCulture);

    private void ShowAmount(int amount)
    {
        if (amount != m_displayedAmount)
        {
            m_popper.OrNull()?.Pop();
        }
        m_displayedAmount = amount;
        ResourceAmountString.Value = amount.ToString("n0", CultureInfo.CurrentCulture);
    }
}
