using Corvane.Ui.Framework;

namespace Corvane.Screens.Profile;

/// <summary>The player's own profile, over the menus: badges, the banner and what was counted.</summary>
public sealed class PlayerProfileOverlay : GuiPageContent
{
    private readonly CabinetSubPage m_cabinet = null!;

    protected internal override Selectable? FirstSelected => m_cabinet.FirstBadge.OrNull() ?? base.FirstSelected;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        if (MenuSystem.Instance.CurrentPage is { } covered)
        {
            covered.SetCovered(true);
            AtHide(() => covered.OrNull()?.SetCovered(false));
        }
    }

    public void Action_Close() => ParentPage.Close();
}
