namespace Engine;

/// <summary>Does something when it is clicked, or submitted by key or gamepad.</summary>
public sealed class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    private Sprite? m_normal;
    private Colour m_normalColour;

    public EngineEvent OnClick { get; } = new();

    /// <summary>The picture of the button; the first one on its object if none is given.</summary>
    public Image? Image { get; set; }

    /// <summary>Shown instead while it is held.</summary>
    public Sprite? PressedSprite { get; set; }

    public Sprite? DisabledSprite { get; set; }

    /// <summary>The button's text, which takes another colour while the button is switched off.</summary>
    public Text? Label { get; set; }

    public Colour? DisabledColour { get; set; }

    /// <summary>Shown around it while it is selected.</summary>
    public SceneObject? Ring { get; set; }

    public void OnPointerClick(PointerEventData eventData) => Press();

    public void OnSubmit(BaseEventData eventData) => Press();

    protected internal override void Awake()
    {
        Image ??= GetComponent<Image>();
        m_normal = Image?.Sprite;
        m_normalColour = Label?.Colour ?? Colour.White;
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
        if (Label.OrNull() is { } label && DisabledColour is { } disabled)
        {
            label.Colour = state == SelectionState.Disabled ? disabled : m_normalColour;
        }
        Ring.OrNull()?.SetActive(state == SelectionState.Selected);
    }

    private void Press()
    {
        if (IsActiveAndEnabled && IsInteractable)
        {
            OnClick.Invoke();
        }
    }
}
