using System.Numerics;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Developer;

/// <summary>A value of the running game that developers step up and down.</summary>
public abstract class DebugValueView<T> : Component where T : struct, INumber<T>
{
    private Func<T> m_getValue = null!;
    private Action<T> m_setValue = null!;
    private T m_minimum, m_maximum, m_step;

    public Bindable<string> Description { get; } = new("");

    public Bindable<string> Value { get; } = new("");

    /// <summary>Takes a value. The description also tells where it began.</summary>
    public void SetUp(string description, Func<T> getter, Action<T> setter, T minimum, T maximum, T step)
    {
        (m_getValue, m_setValue, m_minimum, m_maximum, m_step) = (getter, setter, minimum, maximum, step);
        UpdateValue(0);
        Description.Value = $"{description} ({Value.Value})";
    }

    /// <summary>Goes on by so many steps, no further than the value may.</summary>
    public void UpdateValue(int steps)
    {
        if (steps != 0)
        {
            m_setValue(T.Clamp(m_getValue() + (m_step * T.CreateChecked(steps)), m_minimum, m_maximum));
        }
        Value.Value = m_getValue().ToString("G", System.Globalization.CultureInfo.InvariantCulture);
    }
}
