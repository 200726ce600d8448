using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>The pages that stand beside others. Each ends up as it was asked for last, however quickly that changes.</summary>
public sealed class OverlaySystem
{
    /// <summary>The scenes that are to be shown, with what for.</summary>
    private readonly Dictionary<string, GuiPageParameters?> m_wanted = [];

    public static OverlaySystem Instance { get; private set; } = new();

    /// <summary>Shows an overlay; one that is shown already gets the new parameters.</summary>
    public void ShowPage(OverlayPageIdentifier page, GuiPageParameters? parameters = null)
    {
        string scene = GuiPageLoader.SceneOf(page);
        m_wanted[scene] = parameters;
        GuiPageRegistry.Instance.LoadGuiPage(scene, loaded => Refresh(scene, loaded));
    }

    public void HidePage(OverlayPageIdentifier page) => Hide(GuiPageLoader.SceneOf(page));

    public void HidePage(OverlayPage page) => Hide(page.SceneName);

    /// <summary>Takes all overlays away at once, with whatever they show.</summary>
    public void CloseAllPages()
    {
        foreach (string scene in m_wanted.Keys)
        {
            GuiPageRegistry.Instance.GetGuiPageIfLoaded(scene).OrNull()?.Hide(UISystemClosureReason.AppRestartClose);
            GuiPageRegistry.Instance.UnloadPage(scene);
        }
        m_wanted.Clear();
    }

    /// <summary>Whether the overlay is shown or about to be.</summary>
    public bool IsOpen(OverlayPageIdentifier page) => m_wanted.ContainsKey(GuiPageLoader.SceneOf(page));

    internal static void Reset() => Instance = new OverlaySystem();

    private void Hide(string scene)
    {
        if (m_wanted.Remove(scene) && GuiPageRegistry.Instance.GetGuiPageIfLoaded(scene) is { CurrentState: GuiPage.State.Opening or GuiPage.State.Showing } page)
        {
            page.Hide(UISystemClosureReason.StandardClose, () => Refresh(scene, page));
        }
    }

    private void Refresh(string scene, GuiPage? page)
    {
        if (!m_wanted.TryGetValue(scene, out GuiPageParameters? parameters) || page == null)
        {
            m_wanted.Remove(scene);
            GuiPageRegistry.Instance.UnloadPage(scene);
        }
        else if (page.CurrentState == GuiPage.State.Hidden)
        {
            page.Show(parameters);
        }
        else if (page.CurrentState != GuiPage.State.Closing)
        {
            page.Enter(parameters);
        }
    }
}
