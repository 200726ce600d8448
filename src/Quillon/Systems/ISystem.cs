namespace Quillon;

/// <summary>Marks what the registry holds.</summary>
public interface ISystem;

/// <summary>A system that says itself when it is ready; any other one is ready once it is registered.</summary>
public interface IZKSystem : ISystem
{
    bool IsReady { get; }
}

/// <summary>The steps in a game's life that systems take part in.</summary>
public enum SystemAction { Configure, Initialise, Shutdown, AppInitialise, AppShutdown, Update }

/// <summary>The registry's view of a handle.</summary>
public interface ISystemRef
{
    void InternalReplaceSystem(ISystem? newSystem);

    void InternalRevokeSystem();
}
