namespace Corvane.Platform.Metrics;

/// <summary>Brings what is published here, by whoever knows nothing of analytics, to services that count it.</summary>
public abstract class AnalyticsEventMessageExchange : MessageExchangeStruct
{
    protected AnalyticsEventMessageExchange() => ProcessManager.SubscribeToAction(this, SystemAction.Initialise, OnInitialise);

    /// <summary>They begin and end with the exchange, in this order.</summary>
    protected abstract IReadOnlyList<AnalyticsServiceBase> AnalyticsServices { get; }

    protected virtual void OnInitialise(object? context)
    {
        foreach (AnalyticsServiceBase service in AnalyticsServices)
        {
            service.Initialise(this);
        }
    }

    protected override void OnShutdown(object? context)
    {
        foreach (AnalyticsServiceBase service in AnalyticsServices)
        {
            service.Shutdown();
        }
        base.OnShutdown(context);
    }
}
