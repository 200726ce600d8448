namespace Quillon;

/// <summary>A system that says itself when it is ready; any other one is ready once it is registered.</summary>
public interface IZKSystem : ISystem
{
    bool IsReady { get; }
}
