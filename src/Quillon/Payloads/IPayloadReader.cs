using System.Diagnostics.CodeAnalysis;

namespace Quillon;

/// <summary>Takes received data apart for payloads.</summary>
public interface IPayloadReader<in TIn, TOut>
{
    /// <summary>The class of payloads that the data are for; there is one update for it at a time.</summary>
    Type GetPayloadType();

    /// <summary>False for an item to skip.</summary>
    bool GetKeyValueFromData(TIn input, [NotNullWhen(true)] out string? identifier, out TOut output);
}
