using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A point of a mesh, in the twenty bytes that the graphics card gets.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public struct MeshVertex(Vector3 position, Vector3 normal, Vector3 colour, byte finish, float shade = 1) : IEquatable<MeshVertex>
{
    public Vector3 Position = position;
    public sbyte NormalX = (sbyte)MathF.Round(normal.X * 127);
    public sbyte NormalY = (sbyte)MathF.Round(normal.Y * 127);
    public sbyte NormalZ = (sbyte)MathF.Round(normal.Z * 127);

    /// <summary>A <see cref="Engine.Finish"/>.</summary>
    public byte Finish = finish;
    public byte Red = Byte(colour.X);
    public byte Green = Byte(colour.Y);
    public byte Blue = Byte(colour.Z);

    /// <summary>Contact shade: 255 in the open.</summary>
    public byte Shade = Byte(shade);

    /// <summary>Of length 1, as far as a byte for each axis can tell.</summary>
    public Vector3 Normal
    {
        readonly get => new Vector3(NormalX, NormalY, NormalZ) / 127;
        set => (NormalX, NormalY, NormalZ) = (SignedByte(value.X), SignedByte(value.Y), SignedByte(value.Z));
    }

    [UnscopedRef]
    private readonly ReadOnlySpan<byte> Bytes => MemoryMarshal.AsBytes(new ReadOnlySpan<MeshVertex>(in this));

    public readonly bool Equals(MeshVertex other) => Bytes.SequenceEqual(other.Bytes);

    public override readonly bool Equals(object? other) => other is MeshVertex vertex && Equals(vertex);

    public override readonly int GetHashCode()
    {
        var hash = new HashCode();
        hash.AddBytes(Bytes);
        return hash.ToHashCode();
    }

    private static sbyte SignedByte(float value) => (sbyte)MathF.Round(Math.Clamp(value, -1, 1) * 127);

    private static byte Byte(float value) => (byte)MathF.Round(Math.Clamp(value, 0, 1) * 255);
}
