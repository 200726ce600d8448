using Quillon.Collections;

namespace Quillon.Texts;

// What a build for phones would be told. Nothing here builds one.

/// <summary>A library in a version, written as "name:version".</summary>
public class AndroidGradleDependency : IValidatable
{
    public const char FormatSeparator = ':';

    private readonly Version m_version;

    /// <summary>Reads "name:version"; the name may hold further colons.</summary>
    public AndroidGradleDependency(string? dependency)
    {
        if (string.IsNullOrEmpty(dependency))
        {
            return;
        }
        int separator = dependency.LastIndexOf(FormatSeparator);
        if (separator < 0)
        {
            throw new ArgumentException($"'{dependency}' has no '{FormatSeparator}' before its version", nameof(dependency));
        }
        (Name, m_version) = (dependency[..separator], new Version(dependency[(separator + 1)..]));
        Validate();
    }

    public AndroidGradleDependency(string name, Version version)
    {
        (Name, m_version) = (name, version);
        Validate();
    }

    public AndroidGradleDependency(string name, string version)
        : this(name, new Version(version))
    {
    }

    public string Name { get; } = "";

    public string Version => m_version.ToString();

    public override string ToString() => $"{Name}{FormatSeparator}{Version}";

    public virtual void Validate()
    {
    }
}
