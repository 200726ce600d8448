/*
 * Swaps GUI.Skin on construction and puts the earlier one back on Dispose, so nested scopes must
 * end in reverse order.
 */
namespace Quillon.Editing;

/// <summary>Draws with another skin until its end.</summary>
public readonly struct GUISkinScope : IDisposable
{
    /// <summary>
    /// Initialised before the constructor body runs, so it holds the skin from before the swap.
    /// </summary>
    public readonly DataAsset? OriginalSkin = GUI.Skin;

    public GUISkinScope(bool condition, DataAsset? skin) => GUI.Skin = condition ? skin : GUI.Skin;

    public GUISkinScope(DataAsset? skin)
        : this(true, skin)
    {
    }

    public void Dispose() => GUI.Skin = OriginalSkin;
}
