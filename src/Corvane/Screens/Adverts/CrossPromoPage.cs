/*
 * Keeps one promoted game with its picture; Show has to come before Action_Open, which reports the
 * click if the CrossPromo system is there and then opens the game's store link.
 */
using Corvane.Meta.Adverts;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Adverts;

/// <summary>Another game's picture, which leads to where it can be had.</summary>
public sealed class CrossPromoPage : Component
{
    public Bindable<Sprite?> Picture { get; } = new();

    public CrossPromoAd Game { get; private set; } = null!;

    public void Show(CrossPromoAd game, Sprite? picture) => (Game, Picture.Value) = (game, picture);

    public void Action_Open()
    {
        ProcessManager.GetSystemSafe<CrossPromo>()?.RaiseFullScreenButtonClicked(Game);
        LinkDialog.OpenOrShow(Game.StoreURL);
    }
}
