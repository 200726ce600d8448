namespace Quillon.Editing;

/// <summary>What whoever draws tools for developers draws them with, one after the other.</summary>
public static class GUI
{
    public static Colour Colour { get; set; } = Colour.White;

    public static Colour ContentColour { get; set; } = Colour.White;

    public static Colour BackgroundColour { get; set; } = Colour.White;

    public static DataAsset? Skin { get; set; }

    /// <summary>Places what is drawn; null as long as nothing is.</summary>
    public static IGUILayout? Layout { get; set; }
}
