namespace Corvane.Ui.Kit;

/// <summary>Knows on which sorting layer something of the interface belongs: each layer of pages has depths of its own, and room for effects before each.</summary>
public static class GUISortingLayerManager
{
    public enum LayerType { Background, Midground, Foreground, Overlay }

    /// <summary>Finds the layer, or says "Default" when there is none.</summary>
    /// <param name="uiLayer">"Background UI", "Menu UI", "Dialog UI" or "Foreground UI".</param>
    /// <param name="layerType">How far in front.</param>
    /// <param name="isPFX">Whether effects are to be drawn there; overlays have no layer for them.</param>
    /// <param name="sortingLayer">Gets the name.</param>
    public static bool TryGetSortingLayer(string uiLayer, LayerType layerType, bool isPFX, out string sortingLayer)
    {
        string effects = isPFX ? " PFX" : "";
        sortingLayer = (uiLayer, layerType) switch
        {
            (_, < LayerType.Background or > LayerType.Overlay) => "Default",
            ("Background UI" or "Menu UI", LayerType.Overlay) => "Overlay Menu",
            ("Dialog UI", LayerType.Overlay) => "Overlay Dialog",
            ("Foreground UI", LayerType.Overlay) => "Overlay Foreground",
            ("Background UI", _) => "Background",
            ("Menu UI", _) => $"Menu {layerType}{effects}",
            ("Dialog UI", _) => $"Dialog {layerType}{effects}",
            ("Foreground UI", _) => $"Foreground{effects}",
            _ => "Default",
        };
        return sortingLayer != "Default";
    }
}
