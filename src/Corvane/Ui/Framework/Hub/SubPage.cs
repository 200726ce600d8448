namespace Corvane.Ui.Framework;

/// <summary>The root of a scene that holds a page for a <see cref="HubPage"/>. What the page shows moves into the hub, and the rest goes.</summary>
public sealed class SubPage : Component
{
    private readonly SubPageContent? m_contentScript;

    /// <summary>The name by which the page is known: that of its scene without the sort of page.</summary>
    public string Identifier { get; private set; } = "";

    /// <summary>Hands the page over into its place in the hub.</summary>
    public SubPageContent? RelocateToNewParent(Transform newParent)
    {
        m_contentScript.OrNull()?.Transform.SetParent(newParent, keepWorld: false);
        return m_contentScript.OrNull();
    }

    protected override void Awake() => Identifier = GuiPageLoader.GetIdentifier(SceneObject.Scene);

    protected override void Start() => GuiPageRegistry.Instance.RegisterSubPage(this);

    protected override void OnDestroy() => GuiPageRegistry.Instance.UnregisterSubPage(this);
}
