using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Asks whether the game may count what the player does. An answer counts once.</summary>
public sealed class AnalyticsConsentPage : GuiPageContent<AnalyticsConsentPageParameters>
{
    private AnalyticsConsentPageParameters? m_analyticsConsentPageParameters;

    public void Action_OnAccept() => Answer(m_analyticsConsentPageParameters?.OnAccept);

    public void Action_OnDecline() => Answer(m_analyticsConsentPageParameters?.OnDecline);

    /// <summary>Going back is saying no.</summary>
    public override void OnBack() => Action_OnDecline();

    protected override void OnShow(AnalyticsConsentPageParameters parameters) => m_analyticsConsentPageParameters = parameters;

    private void Answer(Action? effect)
    {
        if (effect is not null)
        {
            m_analyticsConsentPageParameters = null;
            effect();
            ParentPage.Close();
        }
    }
}
