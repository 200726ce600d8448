using Corvane.Ui.Framework;

namespace Corvane.Screens.Seasons;

/// <summary>Celebrates a new league.</summary>
public sealed class TierUnlockedDialog : GuiPageContent<TierUnlockedDialogParameters>
{
    private readonly ViewTier[] m_tierViews = [];

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        Array.ForEach(m_tierViews, static view => view.Shutdown());
        base.OnHide(parameters, reason);
    }

    protected override void OnShow(TierUnlockedDialogParameters parameters) => Array.ForEach(m_tierViews, view => view.Refresh(new ViewTierParameters(parameters.SelectedTierDef)));
}
