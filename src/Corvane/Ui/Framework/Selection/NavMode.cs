namespace Corvane.Ui.Framework;

/// <summary>Which ways keys lead on from a control.</summary>
public enum NavMode
{
    None = 0,
    Horizontal = 1,
    Vertical = 2,

    /// <summary>To a given neighbour, or else to the nearest control.</summary>
    Automatic = Horizontal | Vertical,

    /// <summary>To given neighbours alone.</summary>
    Explicit = 4,
}
