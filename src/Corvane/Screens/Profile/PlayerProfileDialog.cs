using Corvane.Ui.Framework;

namespace Corvane.Screens.Profile;

/// <summary>Tells in numbers who a player is.</summary>
public sealed class PlayerProfileDialog : GuiPageContent
{
    private readonly ViewPlayer m_playerView = null!;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_playerView.Refresh(new ViewPlayerParameters((parameters as PlayerProfileDialogParameters)?.PlayerState));
    }
}
