using System.Collections;

namespace Engine;

/// <summary>Does something when it is clicked, or submitted by key or gamepad.</summary>
public sealed class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    /// <summary>How far a held button's face lies lower, in units of its sprite.</summary>
    private const float PressedWay = 8;
    private const float DownSeconds = 0.06f;
    private const float UpSeconds = 0.12f;

    private readonly List<(Graphic Graphic, Colour Colour, Vector2 Place)> m_face = [];
    private Sprite? m_normal;
    private Routine? m_motion;
    private float m_depth;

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
        foreach ((Graphic graphic, Colour colour, _) in m_face)
        {
            graphic.Colour = state == SelectionState.Disabled ? DisabledColour ?? colour : colour;
        }
        StopRoutine(m_motion);
        if (way != m_depth && IsActiveAndEnabled)
        {
            m_motion = StartRoutine(Sink(way));
        }
    }

    protected internal override void OnDisable()
    {
        SinkTo(0);
        base.OnDisable();
    }

    /// <summary>The face gives way at once, and jumps a little on its way back.</summary>
    private IEnumerator Sink(float depth)
    {
        float from = m_depth, seconds = depth > from ? DownSeconds : UpSeconds;
        for (float time = Time.UnscaledDelta; time < seconds; time += Time.UnscaledDelta)
        {
            float left = (time / seconds) - 1, share = depth > from ? time / seconds : 1 + (left * left * ((2.7f * left) + 1.7f));
            SinkTo(float.Lerp(from, depth, share));
            yield return null;
        }
        SinkTo(depth);
    }

    private void SinkTo(float depth)
    {
        m_depth = depth;
        foreach ((Graphic graphic, _, Vector2 place) in m_face)
        {
            graphic.RectTransform.AnchoredPosition = place - new Vector2(0, depth);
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
