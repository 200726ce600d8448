namespace Corvane.Ui.Framework;

/// <summary>How the selection's frame looks on one kind of control.</summary>
public sealed class QXButtonHighlightCustomisations : DataAsset
{
    public Sprite Sprite { get; private set; } = null!;

    public Colour Colour { get; private set; } = Colour.White;

    /// <summary>Whether the frame's corners grow with its height, as those of buttons do.</summary>
    public bool ScaleBorder { get; private set; }

    /// <summary>How far the frame reaches beyond the control on each side.</summary>
    public float Margin { get; private set; } = 12;
}
