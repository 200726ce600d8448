namespace Corvane.Meta;

/// <summary>One clock for everything that looks at the time once a second. It stands still with the game.</summary>
public sealed class TimerManager : ComponentSingleton<TimerManager>
{
    private double m_nextSecond;

    public static FastAction? OnIntervalOneSecondEvent { get; set; }

    protected override void Update()
    {
        if (Time.Now >= m_nextSecond)
        {
            m_nextSecond = Time.Now + 1;
            OnIntervalOneSecondEvent.Invoke();
        }
    }
}
