using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>Shows a driver while its cards are improved, and what has become of them.</summary>
public sealed class UpgradeDialog : GuiPageContent<UpgradeDialogParameters>
{
    private readonly ViewCharacterState m_characterStateView = null!;

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        m_characterStateView.Shutdown();
        base.OnHide(parameters, reason);
    }

    protected override void OnShow(UpgradeDialogParameters parameters)
    {
        m_characterStateView.Refresh(new ViewCharacterDefinitionParameters(parameters.CharacterID) { ShowSynergy = true });
        QXEventDispatch.RegisterInterest(EventNames.OnCharacterUpgraded, this);
        AtHide(() => QXEventDispatch.UnregisterAllInterests(this));
    }

    private void Event_OnCharacterUpgraded(bool success)
    {
        if (success)
        {
            m_characterStateView.Refresh(m_characterStateView.ViewParameters);
        }
    }
}
