namespace Corvane.Platform.Metrics;

/// <summary>Listens to an exchange and counts what it hears.</summary>
public abstract class AnalyticsServiceBase
{
    protected AnalyticsEventMessageExchange? AnalyticsEventMessageExchange { get; private set; }

    public virtual void Initialise(AnalyticsEventMessageExchange exchange) => AnalyticsEventMessageExchange = exchange;

    public virtual void Shutdown() => AnalyticsEventMessageExchange = null;

    protected static void AddEventToAutomaticQueue(IAnalyticsEvent happened) => Analytics.PushAnalyticsEventToAutomaticQueue(happened);
}
