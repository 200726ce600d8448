namespace Engine;

/// <summary>Another form of a mesh: how far each vertex and its normal move on the way there.</summary>
public sealed record BlendShape(string Name, Vector3[] Moves, Vector3[] Turns)
{
    /// <summary>The way from one form to another; both have the same vertices in the same order.</summary>
    public static BlendShape Between(string name, MeshVertex[] from, MeshVertex[] to)
    {
        if (from.Length != to.Length)
        {
            throw new ArgumentException($"The form '{name}' has {to.Length} vertices instead of {from.Length}", nameof(to));
        }
        return new BlendShape(name, [.. from.Zip(to, (a, b) => b.Position - a.Position)], [.. from.Zip(to, (a, b) => b.Normal - a.Normal)]);
    }
}

/// <summary>Which bones move which vertex.</summary>
/// <param name="BindPoses">For each bone: from the mesh's space to the bone's, as they lay when the weights were made.</param>
/// <param name="Weights">For each vertex.</param>
public sealed record Skin(Matrix4x4[] BindPoses, BoneWeights[] Weights);

/// <summary>Up to four bones that move a vertex; their shares make 1 together.</summary>
public readonly record struct BoneWeights(int Bone0, float Share0, int Bone1 = 0, float Share1 = 0, int Bone2 = 0, float Share2 = 0, int Bone3 = 0, float Share3 = 0);
