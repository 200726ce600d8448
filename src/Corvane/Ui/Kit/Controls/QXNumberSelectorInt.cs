using Corvane.Localisation;

namespace Corvane.Ui.Kit;

/// <summary>A number between two others that two buttons change in steps, such as the laps of a race.</summary>
public sealed class QXNumberSelectorInt : Component
{
    private readonly int m_minValue;
    private readonly int m_maxValue = 10;
    private readonly int m_startingValue;
    private readonly int m_delta = 1;
    private readonly EngineEvent<int> m_onChanged = new();

    public Bindable<string> Label { get; } = new("");

    public Bindable<bool> CanIncrement { get; } = new();

    public Bindable<bool> CanDecrement { get; } = new();

    /// <summary>Comes when the player has chosen another number.</summary>
    public EngineEvent<int> OnChanged => m_onChanged;

    public int Value { get; private set; }

    public void Action_Increment() => Change(m_delta);

    public void Action_Decrement() => Change(-m_delta);

    /// <summary>Shows a number, or the nearest one that is allowed.</summary>
    public void SetCurrentValue(int value)
    {
        Value = Math.Max(m_minValue, Math.Min(value, m_maxValue));
        Label.Value = LanguageUtils.FormatNumber(Value);
        (CanIncrement.Value, CanDecrement.Value) = (Value < m_maxValue, Value > m_minValue);
    }

    protected override void Awake() => SetCurrentValue(m_startingValue);

    private void Change(int step)
    {
        int before = Value;
        SetCurrentValue(Value + step);
        if (Value != before)
        {
            m_onChanged.Invoke(Value);
        }
    }
}
