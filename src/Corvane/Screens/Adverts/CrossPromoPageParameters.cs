using Corvane.Ui.Framework;

namespace Corvane.Screens.Adverts;

/// <summary>The place of the game to begin with.</summary>
public sealed class CrossPromoPageParameters(int first) : GuiPageParameters
{
    public int First { get; } = first;
}
