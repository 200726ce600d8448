namespace Quillon.Graphs;

/// <summary>A user that is nothing but what it remembers.</summary>
public sealed class GraphUser(IDynamicStorage? dynamicStorage = null) : IGraphUser
{
    public IDynamicStorage Storage { get; set; } = dynamicStorage ?? new DynamicStorage();

    public void DestroyUser() => Storage.Clear();
}
