namespace Quillon.Graphs;

public static class IGraphUserExtensions
{
    /// <summary>The user as what it really is; another type is an error of the caller.</summary>
    public static T? GetAs<T>(this IGraphUser? user) => (T?)user;
}
