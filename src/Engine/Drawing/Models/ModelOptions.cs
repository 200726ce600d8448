using System.Collections.ObjectModel;

namespace Engine;

/// <summary>What a model is built for: other colours, parts in place of those written "$name", and how fine it is.</summary>
public sealed record ModelOptions
{
    public IReadOnlyDictionary<string, string> Colours { get; init; } = ReadOnlyDictionary<string, string>.Empty;

    public IReadOnlyDictionary<string, string> Parts { get; init; } = ReadOnlyDictionary<string, string>.Empty;

    /// <summary>The finish of all that the recipe leaves open, or null for the recipe's own.</summary>
    public string? Finish { get; init; }

    /// <summary>Whether the ground at height 0 keeps light off.</summary>
    public bool IsOnGround { get; init; } = true;

    /// <summary>1 is as authored; 0.62 and 0.4 are the same model with fewer triangles.</summary>
    public float Detail { get; init; } = 1;

    /// <summary>Solids smaller than this, in metres, are left out.</summary>
    public float Smallest { get; init; }

    /// <summary>How far in metres the surface may lie beside the one of the recipe, where that saves triangles.</summary>
    public float Tolerance { get; init; }

    /// <summary>The same for all models that keep light off in the same places.</summary>
    internal ModelOptions Shape => this with { Colours = ReadOnlyDictionary<string, string>.Empty, Tolerance = 0 };
}
