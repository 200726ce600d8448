namespace Corvane.Ui.Framework;

/// <summary>A page that stands beside others, in the sorting layer of its canvas.</summary>
public sealed class OverlayPage : GuiPage
{
    public override void Close() => OverlaySystem.Instance.HidePage(this);
}
