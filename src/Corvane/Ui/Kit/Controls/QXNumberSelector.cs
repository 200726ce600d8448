using System.Numerics;
using Corvane.Localisation;

namespace Corvane.Ui.Kit;

/// <summary>A number between two others that two buttons change in steps.</summary>
/// <param name="decimals">How many are shown.</param>
public abstract class QXNumberSelector<T>(int decimals) : Component where T : struct, INumber<T>
{
    private readonly T m_minValue;
    private readonly T m_maxValue = T.CreateChecked(10);
    private readonly T m_startingValue;
    private readonly T m_delta = T.One;
    private readonly EngineEvent<T> m_onChanged = new();

    public Bindable<string> Label { get; } = new("");

    public Bindable<bool> CanIncrement { get; } = new();

    public Bindable<bool> CanDecrement { get; } = new();

    /// <summary>Comes when the player has chosen another number.</summary>
    public EngineEvent<T> OnChanged => m_onChanged;

    public T Min => m_minValue;

    public T Max => m_maxValue;

    public T Value { get; private set; }

    public void Action_Increment() => Change(m_delta);

    public void Action_Decrement() => Change(-m_delta);

    /// <summary>Shows a number, or the nearest one that is allowed.</summary>
    public void SetCurrentValue(T value)
    {
        Value = T.Max(m_minValue, T.Min(value, m_maxValue));
        Label.Value = LanguageUtils.FormatNumber(double.CreateChecked(Value), decimals, abbreviate: false);
        (CanIncrement.Value, CanDecrement.Value) = (Value < m_maxValue, Value > m_minValue);
    }

    protected override void Awake() => SetCurrentValue(m_startingValue);

    private void Change(T step)
    {
        T before = Value;
        SetCurrentValue(Value + step);
        if (Value != before)
        {
            m_onChanged.Invoke(Value);
        }
    }
}
