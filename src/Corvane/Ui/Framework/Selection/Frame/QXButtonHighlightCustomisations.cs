namespace Corvane.Ui.Framework;

/// <summary>How the selection's frame looks on one kind of control: each of its layers, from the one that lies lowest.</summary>
public sealed class QXButtonHighlightCustomisations : DataAsset
{
    private readonly ButtonHighlightChangeSource[] m_buttonHighlightLayerData = [];
    private readonly AnimationClip? m_animationClip;

    /// <summary>None for a control that is selected without a frame.</summary>
    public IReadOnlyList<ButtonHighlightChangeSource> ButtonHighlightLayerData => m_buttonHighlightLayerData;

    /// <summary>How the frame moves while it stays, if it does.</summary>
    public AnimationClip? AnimationClip => m_animationClip;

    /// <summary>How one layer looks.</summary>
    public sealed class ButtonHighlightChangeSource
    {
        public Sprite Sprite { get; private set; } = null!;

        public Material? Material { get; private set; }

        public Colour Colour { get; private set; } = Colour.White;

        /// <summary>Whether the frame's corners grow with its height, as those of buttons do.</summary>
        public bool ScaleBorder { get; private set; }

        /// <summary>How far the frame reaches beyond the control at the left, bottom, right and top.</summary>
        public Vector4 Margin { get; private set; } = new(12);

        /// <summary>How far the frame leans to the side for each unit of height, and up for each unit of width.</summary>
        public Vector2 Skew { get; private set; }
    }
}
