using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>How a surface takes the light; the number stands beside the colour of each point.</summary>
public enum Finish { Matt = 0, Satin = 51, Gloss = 102, Metal = 179, Signal = 217, Glow = 255 }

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

/// <summary>A part of a model that moves as one: its place in its parent, and its mesh.</summary>
public sealed class ModelNode
{
    public string Name { get; init; } = "";

    /// <summary>The parent's place in the model's list, or -1.</summary>
    public int Parent { get; init; } = -1;

    public Vector3 Position { get; init; }

    public Quaternion Rotation { get; init; } = Quaternion.Identity;

    public Vector3 Scale { get; init; } = Vector3.One;

    public List<MeshVertex> Vertices { get; } = [];

    public List<int> Triangles { get; } = [];
}

/// <summary>A model as its recipe makes it: nodes, each with a mesh, the root first.</summary>
public sealed class ModelData
{
    public List<ModelNode> Nodes { get; } = [];

    public int TriangleCount => Nodes.Sum(node => node.Triangles.Count) / 3;

    /// <summary>All nodes as one mesh in the model's own space.</summary>
    public (MeshVertex[] Vertices, int[] Triangles) Merge()
    {
        var vertices = new List<MeshVertex>();
        var triangles = new List<int>();
        var places = new Matrix4x4[Nodes.Count];
        for (int i = 0; i < Nodes.Count; i++)
        {
            ModelNode node = Nodes[i];
            Matrix4x4 own = Matrix4x4.CreateScale(node.Scale) * Matrix4x4.CreateFromQuaternion(node.Rotation) * Matrix4x4.CreateTranslation(node.Position);
            places[i] = node.Parent < 0 ? own : own * places[node.Parent];
            int first = vertices.Count;
            foreach (MeshVertex vertex in node.Vertices)
            {
                vertices.Add(Transformed(vertex, places[i]));
            }
            bool mirrored = places[i].GetDeterminant() < 0;
            for (int t = 0; t < node.Triangles.Count; t += 3)
            {
                triangles.Add(first + node.Triangles[t]);
                triangles.Add(first + node.Triangles[t + (mirrored ? 2 : 1)]);
                triangles.Add(first + node.Triangles[t + (mirrored ? 1 : 2)]);
            }
        }
        return ([.. vertices], [.. triangles]);
    }

    public static MeshVertex Transformed(MeshVertex vertex, in Matrix4x4 place)
    {
        vertex.Position = Vector3.Transform(vertex.Position, place);
        Vector3 normal = Vector3.Normalize(Vector3.TransformNormal(new Vector3(vertex.NormalX, vertex.NormalY, vertex.NormalZ), place));
        (vertex.NormalX, vertex.NormalY, vertex.NormalZ) = ((sbyte)(normal.X * 127), (sbyte)(normal.Y * 127), (sbyte)(normal.Z * 127));
        return vertex;
    }

    public void Write(BinaryWriter writer)
    {
        writer.Write(Nodes.Count);
        foreach (ModelNode node in Nodes)
        {
            writer.Write(node.Name);
            writer.Write(node.Parent);
            foreach (float number in (ReadOnlySpan<float>)[node.Position.X, node.Position.Y, node.Position.Z, node.Rotation.X, node.Rotation.Y, node.Rotation.Z, node.Rotation.W, node.Scale.X, node.Scale.Y, node.Scale.Z])
            {
                writer.Write(number);
            }
            writer.Write(node.Vertices.Count);
            writer.Write(MemoryMarshal.AsBytes<MeshVertex>(node.Vertices.ToArray()));
            writer.Write(node.Triangles.Count);
            writer.Write(MemoryMarshal.AsBytes<int>(node.Triangles.ToArray()));
        }
    }

    public static ModelData Read(BinaryReader reader)
    {
        var model = new ModelData();
        for (int left = reader.ReadInt32(); left > 0; left--)
        {
            var node = new ModelNode
            {
                Name = reader.ReadString(),
                Parent = reader.ReadInt32(),
                Position = ReadVector(),
                Rotation = new Quaternion(ReadVector(), reader.ReadSingle()),
                Scale = ReadVector(),
            };
            node.Vertices.AddRange(ReadAll<MeshVertex>());
            node.Triangles.AddRange(ReadAll<int>());
            model.Nodes.Add(node);
        }
        return model;

        Vector3 ReadVector() => new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());

        T[] ReadAll<T>() where T : struct
        {
            var all = new T[reader.ReadInt32()];
            reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(all.AsSpan()));
            return all;
        }
    }
}
