using System.Globalization;
using Protocol;

namespace Corvane.Backend.Messages;

/// <summary>An object of the game that takes its data from one kind of message.</summary>
public abstract class PayloadNetworkMessage<T> : IPayload<T> where T : Message<T>, new()
{
    private static readonly string s_identifier = new T().MessageId.ToString(CultureInfo.InvariantCulture);

    public string GetIdentifier() => s_identifier;

    public void UpdateData(T newData) => NetworkMessageUtils.CopyNetworkDataToObjectInstance(this, newData);
}
