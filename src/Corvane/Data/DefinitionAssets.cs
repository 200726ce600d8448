using ClientDataApi;
using Corvane.Data.Bundles;

namespace Corvane.Data;

/// <summary>What the names in definitions lead to. It is looked up when it is needed, so that a race without pictures loads none.</summary>
internal static class DefinitionAssets
{
    /// <summary>The asset of a name, from a bundle that lists it or else from what the game always has. An empty name means none.</summary>
    public static T? Asset<T>(this string? name) where T : class =>
        string.IsNullOrEmpty(name) ? null : (AssetManager.Instance.OrNull() is { } assets && assets.HasAsset(name) ? assets.LoadAsset<T>(name) : null) ?? Resources.Load<T>(name);

    /// <summary>White where the data gives no colour.</summary>
    public static Colour ToColour(this Color? colour) => colour is null ? Colour.White : new(colour.R / 255f, colour.G / 255f, colour.B / 255f, colour.A / 255f);
}
