using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Store;

/// <summary>The offer on which the store opens.</summary>
public sealed class StorePageParameters(StoreBundles offer) : GuiPageParameters
{
    public StoreBundles Offer => offer;
}
