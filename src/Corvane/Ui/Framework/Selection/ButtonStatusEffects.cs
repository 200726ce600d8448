using System.Collections;

namespace Corvane.Ui.Framework;

/// <summary>How a button's face changes with its state: other pictures, text and sign that sink while it is held, and grey or marked when it is switched off.</summary>
public sealed class ButtonStatusEffects : Component
{
    /// <summary>How far a held button's face lies lower, in units of its sprite.</summary>
    private const float PressedWay = 8;
    private const float DownSeconds = 0.06f;
    private const float UpSeconds = 0.12f;

    private readonly QXCurveAnimatedGraphic? m_targetToMonitor;
    private readonly Image? m_targetImage;
    private readonly Text? m_targetText;
    private readonly Image? m_targetIcon;
    private readonly Sprite? m_pressedSprite;
    private readonly Sprite? m_disabledBackground;
    private readonly Colour? m_disabledTextColour;
    private readonly SceneObject? m_disabledMark;
    private readonly List<(Graphic Graphic, Colour Colour, Vector2 Place)> m_face = [];
    private Image? m_image;
    private Sprite? m_enabledSprite;
    private Routine? m_motion;
    private float m_depth;

    internal void Show(Selectable.SelectionState state)
    {
        if (m_image.OrNull() is { } image)
        {
            image.Sprite = state switch
            {
                Selectable.SelectionState.Pressed => m_pressedSprite.OrNull() ?? m_enabledSprite,
                Selectable.SelectionState.Disabled => m_disabledBackground.OrNull() ?? m_enabledSprite,
                _ => m_enabledSprite,
            };
        }
        m_disabledMark.OrNull()?.SetActive(state == Selectable.SelectionState.Disabled);
        foreach ((Graphic graphic, Colour colour, _) in m_face)
        {
            graphic.Colour = state == Selectable.SelectionState.Disabled ? m_disabledTextColour ?? colour : colour;
        }
        SinkTo(state == Selectable.SelectionState.Pressed && m_pressedSprite is { } pressed ? PressedWay * ((RectTransform)Transform).Rect.Height / pressed.Size.Y : 0);
    }

    /// <summary>Puts text and sign back at once.</summary>
    internal void Rest()
    {
        StopRoutine(m_motion);
        Place(0);
    }

    protected override void Awake()
    {
        m_image = m_targetImage.OrNull() ?? GetComponent<Image>();
        m_enabledSprite = m_image.OrNull()?.Sprite;
        foreach (Graphic? part in (Graphic?[])[m_targetText, m_targetIcon])
        {
            if (part.OrNull() is { } graphic)
            {
                m_face.Add((graphic, graphic.Colour, graphic.RectTransform.AnchoredPosition));
            }
        }
        (m_targetToMonitor.OrNull() ?? GetComponentInChildren<QXCurveAnimatedGraphic>(includeInactive: true)).OrNull()?.RegisterButtonStatusEffector(this);
    }

    private void SinkTo(float depth)
    {
        StopRoutine(m_motion);
        if (depth != m_depth && IsActiveAndEnabled)
        {
            m_motion = StartRoutine(Sink(depth));
        }
    }

    /// <summary>The face gives way at once, and jumps a little on its way back.</summary>
    private IEnumerator Sink(float depth)
    {
        float from = m_depth, seconds = depth > from ? DownSeconds : UpSeconds;
        for (float time = 0; time < seconds; time += Time.UnscaledDelta)
        {
            Place(float.Lerp(from, depth, depth > from ? time / seconds : EaseUtilities.OutBack(time / seconds)));
            yield return null;
        }
        Place(depth);
    }

    private void Place(float depth)
    {
        for (int i = 0; i < m_face.Count; i++)
        {
            (Graphic graphic, Colour colour, Vector2 place) = m_face[i];
            if (m_depth == 0)                                               // at rest it stands where the layout wants it
            {
                place = graphic.RectTransform.AnchoredPosition;
                m_face[i] = (graphic, colour, place);
            }
            graphic.RectTransform.AnchoredPosition = place - new Vector2(0, depth);
        }
        m_depth = depth;
    }
}
