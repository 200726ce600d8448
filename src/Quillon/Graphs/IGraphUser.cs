namespace Quillon.Graphs;

/// <summary>Somebody for whom state machines and behaviour trees run: they keep all that belongs to one user in its storage.</summary>
public interface IGraphUser
{
    IDynamicStorage Storage { get; }

    /// <summary>For logs and tools.</summary>
    string Name => ToString() ?? "";

    /// <summary>Forgets the user's data.</summary>
    void DestroyUser()
    {
    }
}
