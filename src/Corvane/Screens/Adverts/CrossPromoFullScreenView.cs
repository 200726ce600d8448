using Corvane.Localisation;
using Corvane.Meta.Adverts;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Adverts;

/// <summary>The studio's other games, one large picture each, in a ring.</summary>
public sealed class CrossPromoFullScreenView : GuiPageContent
{
    private readonly CardShelf m_games = null!;
    private readonly string m_gameTemplate = "other_game";

    /// <summary>What the button to the game says; the words may come with the games.</summary>
    public Bindable<string> PressToPlay { get; } = new("");

    public Bindable<bool> HasSeveral { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        CrossPromo? service = ProcessManager.GetSystemSafe<CrossPromo>();
        CrossPromoMetaData? known = service?.MetaData;
        m_games.Clear();
        IReadOnlyList<CrossPromoAd> games = known?.Ads ?? [];

        // of two games the other one stands on both sides
        m_games.Rounds = games.Count == 2 ? 2 : 1;
        foreach (CrossPromoAd game in Enumerable.Repeat(games, m_games.Rounds).SelectMany(static round => round))
        {
            m_games.Add(m_gameTemplate).GetComponent<CrossPromoPage>()!.Show(game, service!.RequestTexture(game.FullScreenTexture));
        }
        PressToPlay.Value = known is { PressToPlayString: { Length: > 0 } words } ? words : StringTable.GetString("BUTTON_PLAY_FOR_FREE");
        HasSeveral.Value = m_games.Cards.Count > 1;
        m_games.Choose(m_games.Cards.ElementAtOrDefault(parameters is CrossPromoPageParameters { First: var first } ? first : 0), instant: true);
    }

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        base.OnHide(parameters, reason);
        CrossPromo? service = ProcessManager.GetSystemSafe<CrossPromo>();
        foreach (ShelfCard card in m_games.Cards)
        {
            service?.ReleaseTexture(card.GetComponent<CrossPromoPage>()!.Picture.Value);
        }
        m_games.Clear();
        service?.RaiseFullScreenClosedEvent();
    }

    /// <summary>The shelf has another game in the middle.</summary>
    public void Action_OnChosen()
    {
        if (m_games.Chosen.OrNull() is { } card)
        {
            ProcessManager.GetSystemSafe<CrossPromo>()?.RaiseFullScreenImpression(card.GetComponent<CrossPromoPage>()!.Game);
        }
    }

    public void Action_OpenAd() => m_games.Chosen.OrNull()?.GetComponent<CrossPromoPage>()!.Action_Open();
}
