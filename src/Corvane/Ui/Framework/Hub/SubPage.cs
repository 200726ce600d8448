using Corvane.Platform;

namespace Corvane.Ui.Framework;

/// <summary>The root of a scene that holds a page for a <see cref="HubPage"/>. What the page shows moves into the hub, and the rest goes.</summary>
public sealed class SubPage : Component
{
    /// <summary>Units at each side that belong to the pages beside this one, on a screen that lies across and on one that is held upright.</summary>
    private const float EdgeAcross = 25;
    private const float EdgeUpright = 300;

    private readonly SubPageContent? m_contentScript;

    /// <summary>What keeps out of these edges; without it the page fills its whole place.</summary>
    private readonly RectTransform? m_subPageContentRoot;

    /// <summary>The name by which the page is known: that of its scene without the sort of page.</summary>
    public string Identifier { get; private set; } = "";

    /// <summary>Hands the page over into its place in the hub.</summary>
    public SubPageContent? RelocateToNewParent(Transform newParent)
    {
        m_contentScript.OrNull()?.Transform.SetParent(newParent, keepWorld: false);
        float edge = ScreenManager.Instance.OrNull()?.Orientation == UIOrientation.Portrait ? EdgeUpright : EdgeAcross;
        m_subPageContentRoot.OrNull()?.Place(new RectPlacement(Vector2.Zero, Vector2.One, new Vector2(0.5f), new Vector2(-2 * edge, 0), Vector2.Zero));
        return m_contentScript.OrNull();
    }

    protected override void Awake() => Identifier = GuiPageLoader.GetIdentifier(SceneObject.Scene);

    protected override void Start() => GuiPageRegistry.Instance.RegisterSubPage(this);

    protected override void OnDestroy() => GuiPageRegistry.Instance.UnregisterSubPage(this);
}
