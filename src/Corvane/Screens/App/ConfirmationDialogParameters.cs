using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>A question of a page that wants to know when it is seen. A button is shown when it has something to do.</summary>
public sealed class ConfirmationDialogParameters : GuiPageParameters
{
    public string BodyText { get; init; } = "";

    public Action? ConfirmCallback { get; init; }

    public Action? DeclineCallback { get; init; }

    /// <summary>"Yes" without one.</summary>
    public string PositiveButtonLabel { get; init; } = "";

    /// <summary>"No" without one.</summary>
    public string NegativeButtonLabel { get; init; } = "";

    public bool ShowCloseButton { get; init; } = true;

    public Action? OnShow { get; init; }

    public Action? OnHide { get; init; }
}
