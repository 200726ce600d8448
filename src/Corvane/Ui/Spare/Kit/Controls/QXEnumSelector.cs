namespace Corvane.Ui.Kit;

/// <summary>Leads through the values of an enumeration, forwards and backwards, and round at both ends.</summary>
public abstract class QXEnumSelector<T> : Component where T : struct, Enum
{
    private static readonly T[] s_values = Enum.GetValues<T>();

    private readonly T m_startingValue;
    private int m_currentIndex;

    public T Value { get; private set; }

    public void Action_Increment() => Step(1);

    public void Action_Decrement() => Step(-1);

    /// <summary>Selects a value. One that is none of those offered leaves the steps where they were.</summary>
    public void SetCurrentValue(T value)
    {
        int index = Array.FindIndex(s_values, offered => Compare(offered, value));
        (Value, m_currentIndex) = (value, index >= 0 ? index : m_currentIndex);
        Validate();
    }

    /// <summary>Shows the value; comes after every change.</summary>
    protected abstract void Validate();

    /// <summary>Whether two values count as the same.</summary>
    protected virtual bool Compare(T a, T b) => EqualityComparer<T>.Default.Equals(a, b);

    protected override void OnEnable()
    {
        m_currentIndex = Math.Max(0, Array.FindIndex(s_values, offered => Compare(offered, m_startingValue)));
        Step(0);
    }

    private void Step(int way)
    {
        m_currentIndex = (m_currentIndex + way + s_values.Length) % s_values.Length;
        Value = s_values[m_currentIndex];
        Validate();
    }
}
