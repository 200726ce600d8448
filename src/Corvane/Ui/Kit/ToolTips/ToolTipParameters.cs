using Corvane.Localisation;

namespace Corvane.Ui.Kit;

/// <summary>What a tool tip says, where it stands and how it goes.</summary>
public sealed class ToolTipParameters
{
    /// <summary>On which side of its target the tool tip stands, if there is room. Left and right change places where one reads from right to left.</summary>
    public enum Placements { Above, Below, Left, Right }

    /// <summary>On which side of the text its picture stands.</summary>
    public enum VisualPlacements { Left, Right }

    /// <summary>What the tool tip does when its target has been scrolled out of its list.</summary>
    public enum TargetBehaviours
    {
        /// <summary>Stays at the edge.</summary>
        DoNothing,
        DismissPermanentlyWhenOffscreen,

        /// <summary>Comes back with its target.</summary>
        DismissTemporarilyWhenOffscreen,
    }

    public enum DismissalTypes
    {
        /// <summary>Only code takes it away.</summary>
        Static,

        /// <summary>The same; it bounces when it is pressed.</summary>
        StaticBounce,
        TapToolTipToDismiss,
        TapAnywhereToDismiss,
        HideAfterDelay,
    }

    /// <summary>What the tool tip explains; it follows it, and is not seen while its target is not.</summary>
    public RectTransform? Target { get; set; }

    /// <summary>The ids of its texts; texts that are written out win over them.</summary>
    public string HeaderStringLocId { get; set; } = "";

    public string MessageStringLocId { get; set; } = "";

    public string BakedHeaderString { get; set; } = "";

    public string BakedMessageString { get; set; } = "";

    /// <summary>A picture beside the text.</summary>
    public Sprite? VisualSprite { get; set; }

    public VisualPlacements VisualPlacement { get; set; }

    /// <summary>Draws a line between header and message, if there is a header.</summary>
    public bool ShowDivider { get; set; }

    /// <summary>Whether a tail points at the target.</summary>
    public bool ShowArrow { get; set; } = true;

    /// <summary>Another look than that of all tool tips.</summary>
    public ToolTipThemeAsset? ThemeAsset { get; set; }

    /// <summary>Longer texts are broken.</summary>
    public float MaximumWidth { get; set; } = 364;

    public Placements Placement { get; set; }

    /// <summary>Moves the tool tip from where it would stand, in canvas units; to the other side where one reads from right to left.</summary>
    public Vector2 OffsetFromTarget { get; set; }

    public TargetBehaviours TargetOutOfSafeAreaBehaviour { get; set; } = TargetBehaviours.DismissTemporarilyWhenOffscreen;

    public DismissalTypes DismissalType { get; set; } = DismissalTypes.TapAnywhereToDismiss;

    public float HideAfterSeconds { get; set; } = 3;

    internal string Header => TextOf(BakedHeaderString, HeaderStringLocId);

    internal string Message => TextOf(BakedMessageString, MessageStringLocId);

    private static string TextOf(string written, string id) =>
        !string.IsNullOrWhiteSpace(written) ? written : id.Length > 0 ? StringTable.GetString(id) : "";
}
