using Corvane.Meta.Progress;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>Greets a player who takes part in the season from now on.</summary>
public sealed class SeasonEnteredOverlay : GuiPageContent
{
    private readonly ViewSeason m_seasonView = null!;
    private readonly ViewTier m_tierView = null!;

    public Bindable<Sprite?> Kart { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        CoverMenus();
        AtHide(SeasonMoments.DuckMusic());
        m_seasonView.Refresh(new ViewSeasonParameters(SeasonManager.CurrentSeason));
        if (TiersManager.CurrentTierDefinition is { } tier)
        {
            m_tierView.Refresh(new ViewTierParameters(tier));
        }
        Kart.Value = KartPortraits.GetFromLeft(CharactersManager.Instance!.GetCurrentCharacter());
        SeasonStartedDialog.MarkSeen();
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.SeasonEntered);
    }

    public override void OnBack() => SeasonMoments.Close(ParentPage);
}
