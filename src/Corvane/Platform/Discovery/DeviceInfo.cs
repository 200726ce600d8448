using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Text;

namespace Corvane.Platform;

/// <summary>How a game tells others in the network of itself.</summary>
/// <param name="Name">The address and the device's name, as it is shown.</param>
/// <param name="Address">Four bytes.</param>
/// <param name="Attach">Whether it wants to be attached to whoever hears it, or to be left; null if it only tells of itself.</param>
public sealed record DeviceInfo(string Name, IPAddress Address, bool? Attach = null)
{
    private const byte Detachment = 0, Attachment = 1, Announcement = 255;

    private const int AddressLength = 4;

    /// <summary>The length of the name, the name, the address, and what is wanted.</summary>
    public byte[] ToBytes()
    {
        byte[] name = Encoding.ASCII.GetBytes(Name), bytes = new byte[sizeof(int) + name.Length + AddressLength + 1];
        BinaryPrimitives.WriteInt32LittleEndian(bytes, name.Length);
        name.CopyTo(bytes, sizeof(int));
        Address.GetAddressBytes().CopyTo(bytes, sizeof(int) + name.Length);
        bytes[^1] = Attach switch { null => Announcement, true => Attachment, false => Detachment };
        return bytes;
    }

    /// <summary>Reads what somebody has sent; false for what no game sends.</summary>
    public static bool TryRead(ReadOnlySpan<byte> bytes, [NotNullWhen(true)] out DeviceInfo? device)
    {
        const int rest = sizeof(int) + AddressLength + 1;
        device = bytes.Length >= rest && BinaryPrimitives.ReadInt32LittleEndian(bytes) == bytes.Length - rest
            ? new DeviceInfo(Encoding.ASCII.GetString(bytes[sizeof(int)..^(AddressLength + 1)]), new IPAddress(bytes[^(AddressLength + 1)..^1]), bytes[^1] switch { Announcement => null, Attachment => true, _ => false })
            : null;
        return device is not null;
    }
}
