namespace Corvane.Meta;

/// <summary>One clock for everything that looks at the time once a second. It goes on while the game stands still.</summary>
public sealed class TimerManager : ComponentSingleton<TimerManager>
{
    private double m_nextSecond;

    public static FastAction? OnIntervalOneSecondEvent { get; set; }

    protected override void Update()
    {
        if (Time.UnscaledNow >= m_nextSecond)
        {
            m_nextSecond = Time.UnscaledNow + 1;
            OnIntervalOneSecondEvent.Invoke();
        }
    }
}
