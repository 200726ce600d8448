using System.Runtime.InteropServices;

namespace Engine;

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
