using Corvane.Meta.Adverts;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Adverts;

/// <summary>Another game's picture, which leads to where it can be had.</summary>
public sealed class CrossPromoPage : Component
{
    private string m_address = "";

    public Bindable<Sprite?> Picture { get; } = new();

    public void Show(CrossPromoAd game, Sprite? picture) => (m_address, Picture.Value) = (game.StoreURL, picture);

    public void Action_Open() => LinkDialog.OpenOrShow(m_address);
}
