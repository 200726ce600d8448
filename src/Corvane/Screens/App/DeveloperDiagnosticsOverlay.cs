using Corvane.Screens.Developer;
using Corvane.Ui.Framework;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Lists what the game's services know of themselves, for whoever looks into a fault. Developers go on to their tools from here.</summary>
public sealed class DeveloperDiagnosticsOverlay : GuiPageContent
{
    public Bindable<string> Diagnostics { get; } = new("");

    public Bindable<bool> HasTools { get; } = new();

    public void Action_Close() => ParentPage.Close();

    /// <summary>Leads on to what makes boards up.</summary>
    public void Action_ShowBoards()
    {
        Action_Close();
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.debug_leaderboards);
    }

    /// <summary>Leads on to what the game has logged.</summary>
    public void Action_ShowLog()
    {
        Action_Close();
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.debug_panels);
    }

    /// <summary>Leads on to pages that are hard to come by, and to values to play with.</summary>
    public void Action_ShowTools()
    {
        Action_Close();
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.debuging);
    }

    /// <summary>Goes on to the list of live events.</summary>
    public void Action_ShowEvents()
    {
        ParentPage.Close();
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.debug_events);
    }

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        CoverMenus();
        HasTools.Value = DeveloperTools.AreOpen;
        QXDeveloperDiagnostics.RequestDiagnostics();
        Diagnostics.Value = string.Join('\n', QXDeveloperDiagnostics.CurrentDiagnostics.Where(entry => entry.Key.Length > 0).Select(entry => $"{entry.Key}: {entry.Value}"));
    }
}
