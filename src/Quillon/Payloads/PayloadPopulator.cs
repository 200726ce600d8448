namespace Quillon;

/// <summary>An object whose payloads are filled from received data. Each property that is a payload, or a collection of them, is found by itself.</summary>
public abstract class PayloadPopulator
{
    private readonly PayloadPropertyBuilder m_payloadPropertyBuilder;

    protected PayloadPopulator() => m_payloadPropertyBuilder = new PayloadPropertyBuilder(this, () => IsSafePointToUpdateProperties);

    /// <summary>Whether data may change now; until then they wait.</summary>
    protected virtual bool IsSafePointToUpdateProperties => true;

    public void UpdateProperties<TIn, TOut>(IEnumerable<TIn>? payloadData, IPayloadReader<TIn, TOut> payloadReader, Action? onCompleted = null, bool clearCollectionTypes = false) =>
        m_payloadPropertyBuilder.UpdateProperties(payloadData, payloadReader, onCompleted, clearCollectionTypes);

    public void UpdateProperty<TIn, TOut>(TIn payloadData, IPayloadReader<TIn, TOut> payloadReader, Action? onCompleted = null, bool clearIfPropertyIsCollection = false) =>
        m_payloadPropertyBuilder.UpdateProperty(payloadData, payloadReader, onCompleted, clearIfPropertyIsCollection);
}
