using System.Collections;
using Corvane.Localisation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Events;

/// <summary>A bar that counts up step by step: at each step that is reached it pauses, tells so, and begins anew.</summary>
public sealed class ViewProgressBar : ViewBase<ViewProgressBarParameters>
{
    /// <summary>Ticks that come closer to each other are heard as a buzz.</summary>
    private const double SecondsBetweenTicks = 0.06;

    private readonly AnimationCurve m_countingCurve = AnimationCurve.Linear(0, 0, 1, 1);
    private readonly float m_completeWaitTime = 0.3f;
    private readonly EngineEvent m_onCountComplete = new();
    private readonly QXAudioTypes m_tickAudioType;
    private readonly QXAudioTypes m_thresholdCompleteAudioType;
    private ProgressSegment[] m_segments = [default];
    private int m_current;
    private float m_value;
    private double m_tickedAt;
    private Routine? m_countingRoutine;

    public Bindable<string> ProgressText { get; } = new("");

    public Bindable<float> NormalisedProgress { get; } = new();

    public Bindable<bool> Completed { get; } = new();

    /// <summary>Comes with the index of each step that a count reaches.</summary>
    public FastAction<int>? OnThresholdComplete { get; set; }

    private ProgressSegment Segment => m_segments[Math.Min(m_current, m_segments.Length - 1)];

    public void Action_StartCounting(float duration)
    {
        if (SceneObject.ActiveInHierarchy)
        {
            StartCounting(duration);
        }
    }

    /// <summary>Counts from what was reached before to what is reached now; at once if it may take no time.</summary>
    public void StartCounting(float duration)
    {
        StopRoutine(m_countingRoutine);
        if (duration > 0)
        {
            m_countingRoutine = StartRoutine(Count(duration));
            return;
        }
        m_current = m_segments.Length - 1;
        ShowValue(Segment.TargetValue);
        if (m_segments.Length > 1)
        {
            OnThresholdComplete.Invoke(Segment.ThresholdIndex - 1);
        }
        m_onCountComplete.Invoke();
    }

    protected override void OnSetup(ViewProgressBarParameters parameters)
    {
        StopRoutine(m_countingRoutine);
        (m_segments, m_current) = (ProgressSegment.Cut(parameters.Thresholds, parameters.StartValue, parameters.TargetValue), 0);
        ShowValue(parameters.StartValue);
    }

    protected override void OnDisable() => StopRoutine(m_countingRoutine);

    private IEnumerator Count(float duration)
    {
        float whole = Math.Max(m_segments.Sum(segment => segment.Delta), 1);
        for (m_current = 0; m_current < m_segments.Length; m_current++)
        {
            ProgressSegment segment = Segment;
            yield return CurveSteps.Glide(duration * segment.Delta / whole, share => ShowValue(segment.StartValue + (m_countingCurve.Evaluate(share) * segment.Delta)));
            ShowValue(segment.TargetValue);
            if (Completed)
            {
                Play(m_thresholdCompleteAudioType);
                OnThresholdComplete.Invoke(segment.ThresholdIndex);
            }
            yield return new WaitForRealSeconds(m_completeWaitTime);
        }
        m_onCountComplete.Invoke();
    }

    private void ShowValue(float value)
    {
        ProgressSegment segment = Segment;
        if ((int)value > (int)m_value && value > segment.StartValue && Time.UnscaledNow - m_tickedAt >= SecondsBetweenTicks)
        {
            m_tickedAt = Time.UnscaledNow;
            Play(m_tickAudioType);
        }
        m_value = value;
        ProgressText.Value = StringTable.GetString(Strings.LABEL_X_OF_Y, (int)value, segment.MaxValue);
        NormalisedProgress.Value = segment.MinValue == segment.MaxValue ? 1 : (value - segment.MinValue) / (segment.MaxValue - segment.MinValue);
        Completed.Value = value >= segment.MaxValue;
    }

    private static void Play(QXAudioTypes cue)
    {
        if (cue != 0)
        {
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(cue);
        }
    }
}
