using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>Introduces a driver in passing; the driver's own page tells the rest.</summary>
public sealed class CharacterInfoDialog : GuiPageContent<CharacterInfoDialogParameters>
{
    private readonly ViewCharacterState m_characterStateView = null!;

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        m_characterStateView.Shutdown();
        base.OnHide(parameters, reason);
    }

    protected override void OnShow(CharacterInfoDialogParameters parameters)
    {
        if (parameters.Character == 0)
        {
            ParentPage.Close();
            return;
        }
        m_characterStateView.Refresh(new ViewCharacterDefinitionParameters(parameters.Character) { ShowSynergy = true });
    }
}
