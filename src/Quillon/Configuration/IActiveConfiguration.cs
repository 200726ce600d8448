namespace Quillon;

/// <summary>The choice of a set, and where content keeps it.</summary>
public interface IActiveConfiguration
{
    RuntimeConfiguration? Config { get; }

    string AssetLocation { get; }

    string GetFileName();
}
