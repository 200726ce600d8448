using Corvane.Backend.Player;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>
/// Celebrates a power-up's next level as soon as the server has granted it and the overlay is there, whichever comes last. One that was
/// refused leaves everything as it was.
/// </summary>
public sealed class UpgradeGlimletCompleteOverlay : GuiPageContent<UpgradeGlimletCompleteOverlayParameters>
{
    private readonly ViewGlimletState m_viewGlimletState = null!;
    private readonly GlimletGrowth m_growth = null!;
    private UpgradeGlimletCompleteOverlayParameters m_parameters = null!;
    private bool m_upgradeComplete;
    private bool m_showComplete;

    /// <summary>The new level is there to be seen.</summary>
    public Bindable<bool> IsFeast { get; } = new();

    public override void ShowComplete(GuiPageParameters? parameters)
    {
        m_showComplete = true;
        CelebrateIfReady();
    }

    /// <summary>The answer, should it still be on its way, finds the page below.</summary>
    public override void OnBack()
    {
        ParentPage.Close();
        m_parameters.OnClosed();
    }

    protected override void OnShow(UpgradeGlimletCompleteOverlayParameters parameters)
    {
        m_parameters = parameters;
        (m_upgradeComplete, m_showComplete, IsFeast.Value) = (false, false, false);
        GlimletState state = GlimletManager.GetGlimletState(parameters.Glimlet);
        m_viewGlimletState.Refresh(new ViewGlimletDefinitionParameters(parameters.Glimlet));
        m_growth.Show(state, parameters.PreviousLevel);
        QXEventDispatch.RegisterInterest(EventNames.OnGlimletUpgraded, this);
        AtHide(() => QXEventDispatch.UnregisterAllInterests(this));
        if (!GlimletManager.Instance!.GlimletUpgradeInProgress)
        {
            Event_OnGlimletUpgraded(state.Glimlet.Level > parameters.PreviousLevel);
        }
    }

    private void Event_OnGlimletUpgraded(bool isDone)
    {
        m_upgradeComplete = isDone;
        if (isDone)
        {
            CelebrateIfReady();
        }
        else
        {
            OnBack();
        }
    }

    private void CelebrateIfReady()
    {
        if (m_upgradeComplete && m_showComplete && !IsFeast)
        {
            IsFeast.Value = true;
            StartRoutine(m_growth.Celebrate());
        }
    }
}
