namespace Corvane.Ui.Framework;

/// <summary>What one of the pages in a <see cref="HubPage"/> shows. It takes over keys and background when it is in the middle.</summary>
public abstract class SubPageContent : GuiPageContent
{
    private readonly CanvasGroup? m_canvasGroup;

    /// <summary>Whether the page may fade while the player moves it.</summary>
    private readonly bool m_allowOpacityOverride;
    private readonly EngineEvent m_onCenter = new();
    private readonly EngineEvent m_onHide = new();
    private readonly EngineEvent m_onDragStarted = new();
    private readonly SceneObject[] m_objectsToActivateOnCenter = [];
    private bool m_isCentered;

    public HubPage HubPage { get; private set; } = null!;

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        base.OnHide(parameters, reason);
        m_isCentered = false;
        SetAlpha(0);
        m_onHide.Invoke();
    }

    /// <summary>Comes to rest in the middle; what that brings waits until the hub itself has faded in.</summary>
    public virtual void OnCenter()
    {
        m_isCentered = true;
        OnHubPageShowComplete();
    }

    public void DragHasStarted()
    {
        m_isCentered = false;
        m_onDragStarted.Invoke();
    }

    public void SetOpacity(float opacity)
    {
        if (m_allowOpacityOverride)
        {
            SetAlpha(opacity);
        }
    }

    internal void Join(HubPage hub)
    {
        HubPage = hub;
        Initialise();
        OnHubPageShowComplete();
    }

    internal void Leave() => Uninitialise();

    internal void OnHubPageShowComplete()
    {
        if (!m_isCentered || !HubPage.IsShown)
        {
            return;
        }
        SetAlpha(1);
        Array.ForEach(m_objectsToActivateOnCenter, static part => part.SetActive(true));
        ShowBackground();
        if (FirstSelected is { } first)
        {
            QXSelectableController.Instance.OrNull()?.SelectThis(first);
        }
        m_onCenter.Invoke();
    }

    /// <summary>Comes once the page stands in its hub.</summary>
    protected virtual void Initialise() { }

    /// <summary>Comes when the hub goes.</summary>
    protected virtual void Uninitialise() { }

    private void SetAlpha(float alpha)
    {
        if (m_canvasGroup.OrNull() is { } group)
        {
            group.Alpha = alpha;
        }
    }
}
