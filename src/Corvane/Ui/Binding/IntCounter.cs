using Corvane.Localisation;
using Corvane.Ui.Kit;

namespace Corvane.Ui.Binding;

/// <summary>Lets a number run to its new value, so that a gain is seen. The first value stands there at once.</summary>
public sealed class IntCounter : Component
{
    private readonly float m_counterDuration = 1;
    private readonly EngineEvent m_onFinished = new();
    private readonly EngineEvent m_onMidValueReached = new();
    private bool m_hasNumber;
    private long m_start;
    private long m_end;
    private Routine? m_count;

    /// <summary>What is to be shown. Whoever writes it, such as a binding, sees the counter run there.</summary>
    public long Number
    {
        get => m_end;
        set
        {
            if (!m_hasNumber || !IsActiveAndEnabled)
            {
                Set(value);
            }
            else if (value != m_end)
            {
                Count(Output.Value, value);
            }
        }
    }

    /// <summary>A value on the way that is told of when the counter passes it, such as the next league.</summary>
    public long? MidValue { get; set; }

    /// <summary>What is shown at the moment.</summary>
    public Bindable<long> Output { get; } = new();

    /// <summary>The same as the player's language writes it.</summary>
    public Bindable<string> Text { get; } = new("");

    public EngineEvent OnFinished => m_onFinished;

    public EngineEvent OnMidValueReached => m_onMidValueReached;

    public bool IsCounting => m_count is { IsDone: false };

    /// <summary>Shows a number at once.</summary>
    public void Set(long value)
    {
        StopRoutine(m_count);
        (m_hasNumber, m_start, m_end) = (true, value, value);
        Show(value);
    }

    /// <summary>Runs from one number to another.</summary>
    public void Count(long from, long to)
    {
        StopRoutine(m_count);
        (m_hasNumber, m_start, m_end) = (true, from, to);
        Show(from);
        m_count = StartRoutine(CurveSteps.Glide(
            m_counterDuration,
            share => Advance(from + (long)Math.Round((to - from) * (double)share)),
            Finish));
    }

    /// <summary>Runs the whole way once more.</summary>
    public void StartCounter() => Count(m_start, m_end);

    /// <summary>Puts the counter back to where it began.</summary>
    public void ResetCounter()
    {
        StopRoutine(m_count);
        Show(m_start);
    }

    /// <summary>Ends the counting at its goal; whoever waits for that hears of it now.</summary>
    public void SkipCounter()
    {
        if (IsCounting)
        {
            StopRoutine(m_count);
            Finish();
        }
    }

    protected override void Awake()
    {
        if (!m_hasNumber)
        {
            Show(m_start);
        }
    }

    /// <summary>What was hidden while it counted stands at its goal when it comes back.</summary>
    protected override void OnDisable()
    {
        if (IsCounting)
        {
            StopRoutine(m_count);
            Show(m_end);
        }
    }

    private void Finish()
    {
        Advance(m_end);
        m_onFinished.Invoke();
    }

    private void Advance(long value)
    {
        long before = Output.Value;
        Show(value);
        if (MidValue is { } middle && before != value && Math.Min(before, value) <= middle && Math.Max(before, value) >= middle && before != middle)
        {
            m_onMidValueReached.Invoke();
        }
    }

    private void Show(long value)
    {
        if (Output.Value != value || Text.Value.Length == 0)
        {
            Output.Value = value;
            Text.Value = LanguageUtils.FormatNumber(value);
        }
    }
}
