using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>The pages that stand beside others. Each ends up as it was asked for last, however quickly that changes.</summary>
public sealed class OverlaySystem
{
    /// <summary>The overlays that are to be shown, with what for.</summary>
    private readonly Dictionary<int, GuiPageParameters?> m_wanted = [];
    private bool m_systemFrozen;

    /// <summary>Comes each time an overlay is told to show something.</summary>
    public event Action<OverlayPage>? OnGUIPageOpened;

    /// <summary>Comes as soon as an overlay is to go.</summary>
    public event Action<OverlayPage>? OnGUIPageClosed;

    /// <summary>Comes when a message begins or ceases to stand before everything else.</summary>
    public event Action? OnInterruptionChanged;

    public static OverlaySystem Instance { get; private set; } = new();

    /// <summary>The message that has to be answered first, whatever opens beneath it; null for none.</summary>
    public OverlayPage? Interruption { get; private set; }

    public bool AnyOpen => m_wanted.Count > 0;

    /// <summary>Whether an overlay is open for which the tutorial waits.</summary>
    public bool InterruptsFtue
    {
        get
        {
            foreach (int identifier in m_wanted.Keys)
            {
                if (GuiPageRegistry.Instance.GetGuiPageIfLoaded(identifier) is { ShouldInterruptFtue: true })
                {
                    return true;
                }
            }
            return false;
        }
    }

    /// <summary>Shows no overlay until it is unfrozen.</summary>
    public void FreezeSystem() => m_systemFrozen = true;

    public void UnfreezeSystem() => m_systemFrozen = false;

    /// <summary>Shows an overlay; one that is shown already gets the new parameters.</summary>
    public void ShowPage(OverlayPageIdentifier page, GuiPageParameters? parameters = null, Action<OverlayPage>? onLoaded = null)
    {
        if (m_systemFrozen)
        {
            QXOutput.LogError("Cannot ShowPage while the overlay system is frozen");
            return;
        }
        m_wanted[(int)page] = parameters;
        GuiPageRegistry.Instance.LoadGuiPage((int)page, loaded =>
        {
            Refresh((int)page, loaded as OverlayPage);
            if (loaded is OverlayPage overlay)
            {
                onLoaded?.Invoke(overlay);
            }
        });
    }

    /// <summary>The same behind a cover, which opens when the overlay is there.</summary>
    public void ShowPage(TransitionVisualVariant cover, OverlayPageIdentifier page, GuiPageParameters? parameters)
    {
        GuiPageRegistry.Instance.PrimePage((int)page);
        FullScreenTransitionManager.ChangeBehind(cover, () => ShowPage(page, parameters));
    }

    public void HidePage(OverlayPageIdentifier page) => Hide((int)page);

    public void HidePage(OverlayPage page) => Hide(GuiPageRegistry.IdentifierToCRC(page.Identifier));

    /// <summary>Takes all overlays away at once, with whatever they show, also those that stay loaded otherwise.</summary>
    public void CloseAndUnloadAll()
    {
        foreach (int identifier in m_wanted.Keys)
        {
            GuiPageRegistry.Instance.GetGuiPageIfLoaded(identifier).OrNull()?.Hide(UISystemClosureReason.AppRestartClose);
        }
        m_wanted.Clear();
        Interruption = null;
        foreach (OverlayPageIdentifier page in Enum.GetValues<OverlayPageIdentifier>())
        {
            GuiPageLoader.UnloadSceneFromValue((int)page, unloadPermanentScenes: true);
        }
    }

    /// <summary>Whether the overlay is shown or about to be.</summary>
    public bool IsOpen(OverlayPageIdentifier page) => m_wanted.ContainsKey((int)page);

    /// <summary>Whether the overlay is to be shown, and cannot yet.</summary>
    public bool IsPendingOpen(OverlayPageIdentifier page) =>
        IsOpen(page) && GuiPageRegistry.Instance.GetGuiPageIfLoaded((int)page) is not { CurrentState: GuiPage.State.Opening or GuiPage.State.Showing };

    internal static void Reset() => Instance = new OverlaySystem();

    private void Hide(int identifier)
    {
        if (m_wanted.Remove(identifier) && GuiPageRegistry.Instance.GetGuiPageIfLoaded<OverlayPage>(identifier) is { CurrentState: GuiPage.State.Opening or GuiPage.State.Showing } page)
        {
            page.Hide(UISystemClosureReason.StandardClose, () => Refresh(identifier, page));
            OnGUIPageClosed?.Invoke(page);
            if (Interruption == page)
            {
                Interrupt(null);
            }
        }
    }

    private void Refresh(int identifier, OverlayPage? page)
    {
        if (!m_wanted.TryGetValue(identifier, out GuiPageParameters? parameters) || page == null)
        {
            m_wanted.Remove(identifier);
            GuiPageRegistry.Instance.UnloadPage(identifier);
            return;
        }
        if (page.IsClosing)
        {
            return;
        }
        if (page.IsHidden)
        {
            page.Show(parameters);
        }
        else
        {
            page.Enter(parameters);
        }
        OnGUIPageOpened?.Invoke(page);
        if (identifier == (int)OverlayPageIdentifier.error)
        {
            Interrupt(page);
        }
    }

    private void Interrupt(OverlayPage? message)
    {
        Interruption = message;
        OnInterruptionChanged?.Invoke();
    }
}
