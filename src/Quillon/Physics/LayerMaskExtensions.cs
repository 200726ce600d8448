/*
 * Changes the caller's own variable through ref, while the tests only read a copy.
 */
namespace Quillon;

/// <summary>Sets of layers, with a bit for each.</summary>
public static class LayerMaskExtensions
{
    /// <summary>
    /// C# shifts an int by the low five bits of layer, so 32 sets bit 0.
    /// </summary>
    public static void AddLayer(this ref int layerMask, int layer) => layerMask |= 1 << layer;

    public static void RemoveLayer(this ref int layerMask, int layer) => layerMask &= ~(1 << layer);

    public static bool IncludesLayer(this int layerMask, int layer) => (layerMask & (1 << layer)) != 0;

    public static bool IncludesLayer(this int layerMask, SceneObject sceneObject) => layerMask.IncludesLayer(sceneObject.Layer);
}
