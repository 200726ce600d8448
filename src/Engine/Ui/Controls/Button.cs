namespace Engine;

/// <summary>Does something when it is clicked, or submitted by key or gamepad.</summary>
public sealed class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    /// <summary>How far a held button's face lies lower, in units of its sprite.</summary>
    private const float PressedWay = 8;

    private readonly List<(Graphic Graphic, Colour Colour, Vector2 Place)> m_face = [];
    private Sprite? m_normal;

    public EngineEvent OnClick { get; } = new();

    /// <summary>The picture of the button; the first one on its object if none is given.</summary>
    public Image? Image { get; set; }

    /// <summary>Shown instead while it is held.</summary>
    public Sprite? PressedSprite { get; set; }

    public Sprite? DisabledSprite { get; set; }

    /// <summary>The button's text. Text and sign sink with the face, and take another colour while the button is switched off.</summary>
    public Text? Label { get; set; }

    public Image? Icon { get; set; }

    public Colour? DisabledColour { get; set; }

    /// <summary>Shown on it while it is switched off, such as the tick on the choice that holds.</summary>
    public SceneObject? DisabledMark { get; set; }

    public void OnPointerClick(PointerEventData eventData) => Press();

    public void OnSubmit(BaseEventData eventData) => Press();

    protected internal override void Awake()
    {
        Image ??= GetComponent<Image>();
        m_normal = Image?.Sprite;
        foreach (Graphic? part in (Graphic?[])[Label, Icon])
        {
            if (part.OrNull() is { } graphic)
            {
                m_face.Add((graphic, graphic.Colour, graphic.RectTransform.AnchoredPosition));
            }
        }
    }

    protected override void Show(SelectionState state)
    {
        if (Image.OrNull() is { } image)
        {
            image.Sprite = state switch
            {
                SelectionState.Pressed => PressedSprite ?? m_normal,
                SelectionState.Disabled => DisabledSprite ?? m_normal,
                _ => m_normal,
            };
        }
        DisabledMark.OrNull()?.SetActive(state == SelectionState.Disabled);
        float way = state == SelectionState.Pressed && PressedSprite is { } pressed ? PressedWay * ((RectTransform)Transform).Rect.Height / pressed.Size.Y : 0;
        foreach ((Graphic graphic, Colour colour, Vector2 place) in m_face)
        {
            graphic.Colour = state == SelectionState.Disabled ? DisabledColour ?? colour : colour;
            graphic.RectTransform.AnchoredPosition = place - new Vector2(0, way);
        }
    }

    private void Press()
    {
        if (IsActiveAndEnabled && IsInteractable)
        {
            PlaySound(PressSound);
            OnClick.Invoke();
        }
    }
}
