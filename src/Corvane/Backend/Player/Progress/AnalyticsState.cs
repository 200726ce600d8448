using Tarvo.Enums;
using Record = StateServerApi.AnalyticsState;

namespace Corvane.Backend.Player;

/// <summary>Whether the player agreed to be counted, and the count of starts.</summary>
public sealed class AnalyticsState(Record? record = null) : StateValueContainer<Record>
{
    public AnalyticsConsentState ConsentState { get; set; } = record?.ConsentState ?? AnalyticsConsentState.None;

    public int BootCount { get; set; } = record?.BootCount ?? 0;

    public string SessionId { get; set; } = record?.SessionId ?? "";

    public override void IngestUpdate(Record record, UpdateOperations operation, bool reverse)
    {
        BootCount = operation.Apply(reverse, BootCount, record.BootCount);
        if (operation.Sets(reverse))
        {
            ConsentState = record.ConsentState != 0 ? record.ConsentState : ConsentState;
            SessionId = string.IsNullOrEmpty(record.SessionId) ? SessionId : record.SessionId;
        }
    }

    public override Record ToRecord() => new() { ConsentState = ConsentState, BootCount = BootCount, SessionId = SessionId };
}
