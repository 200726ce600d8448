using Corvane.Ui.Framework;

namespace Corvane.Screens.Chests;

/// <summary>Shows from where cards come: the box, closed or open, and nothing for what comes without one.</summary>
public sealed class ViewSourcedContent : ViewBase<ViewSourcedContentParameters>
{
    public Bindable<bool> HasContainer { get; } = new();

    public Bindable<string> SourceName { get; } = new("");

    public Bindable<Sprite?> SourceImage { get; } = new();

    protected override void OnSetup(ViewSourcedContentParameters parameters)
    {
        Data.Chests.ChestTypeDefinition? chest = parameters.SourcedContent.Chest;
        (HasContainer.Value, SourceName.Value) = (chest is not null, chest?.Name ?? "");
        SourceImage.Value = parameters.IsOpen ? chest?.ChestOpenIcon : chest?.ChestClosedIcon;
    }

    protected override void OnShutdown() => HasContainer.Value = false;
}
