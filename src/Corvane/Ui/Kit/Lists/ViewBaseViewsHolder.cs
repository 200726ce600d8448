using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>A view in a recycling list, which shows one entry after the other.</summary>
public sealed class ViewBaseViewsHolder : ItemHolder
{
    public required ViewBase View { get; init; }

    public void UpdateViews(ViewParameters parameters) => View.Refresh(parameters);

    public void Shutdown() => View.Shutdown();
}
