using Corvane.Platform.Metrics;
using Quillon;

namespace Corvane.Tests;

/// <summary>An event that says nothing but which one it is.</summary>
internal sealed class CountedEvent(int number, bool isReady = true) : IAnalyticsEvent
{
    public bool IsLateDataReady { get; set; } = isReady;

    public bool CanBeSentEarly { get; init; }

    public JSONHashtable CreateData()
    {
        JSONHashtable data = JSONHashtable.Create();
        data.Add("number", number);
        return data;
    }
}
