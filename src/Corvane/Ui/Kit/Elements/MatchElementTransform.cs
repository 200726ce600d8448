namespace Corvane.Ui.Kit;

/// <summary>Lies over an element wherever that is on the screen, for instance to light it up.</summary>
public sealed class MatchElementTransform : Component
{
    private readonly float m_margin;

    /// <summary>The name under which <see cref="ElementRepository"/> knows the element.</summary>
    public string ElementIdentifier { get; set; } = "";

    /// <summary>An element that needs no name; it goes before a named one.</summary>
    public SceneObject? Element { get; set; }

    /// <summary>Nobody sees it where it was before.</summary>
    protected override void OnEnable() => LateUpdate();

    protected override void LateUpdate()
    {
        SceneObject? wanted = Element.OrNull() ?? ElementRepository.Instance?.GetNamedElement(ElementIdentifier);
        if (wanted.OrNull()?.Transform is RectTransform element)
        {
            var own = (RectTransform)Transform;
            Rect place = element.ScreenRect;
            own.SetSize((place.Size / own.PixelsPerUnit) + new Vector2(2 * m_margin));
            own.Position += new Vector3(place.Centre - own.ScreenRect.Centre, 0);
        }
    }
}
