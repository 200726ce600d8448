/*
 * Holds three optional texts about a package's author; a null table leaves them all null.
 */
namespace Quillon;

/// <summary>Who has made a package.</summary>
public readonly record struct EnginePackageAuthor(string? Author, string? Name, string? Url)
{
    public EnginePackageAuthor(JSONHashtable? json) : this(json?.GetString("author"), json?.GetString("name"), json?.GetString("url"))
    {
    }
}
