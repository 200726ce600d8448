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
