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

public static class IGraphUserExtensions
{
    /// <summary>The user as what it really is; another type is an error of the caller.</summary>
    public static T? GetAs<T>(this IGraphUser? user) => (T?)user;
}
