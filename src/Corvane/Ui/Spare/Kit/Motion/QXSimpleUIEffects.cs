namespace Corvane.Ui.Kit;

/// <summary>Draws the eye to an element in up to five ways that keep step: one joins in, and all of them end, where a round begins.</summary>
public sealed class QXSimpleUIEffects : Component
{
    private readonly HashSet<EffectType> m_playing = [];
    private readonly HashSet<EffectType> m_waiting = [];
    private readonly bool m_playOnAwake = true;
    private readonly RectTransform? m_target;
    private readonly EffectStyle m_effectStyle;

    private readonly bool m_animateScale;
    private readonly Vector2 m_minScale = Vector2.One;
    private readonly Vector2 m_maxScale = Vector2.One;

    /// <summary>A swing on an ellipse, with the element leaning into it by up to so many degrees.</summary>
    private readonly bool m_oscillate;
    private readonly Vector2 m_maxDisplacement;
    private readonly float m_maxAngle;
    private readonly bool m_reverseDirection;

    private readonly bool m_bounce;
    private readonly float m_bounceHeight;

    private readonly bool m_animateColour;
    private readonly Colour m_startColour = Colour.White;
    private readonly Colour m_endColour = Colour.White;

    /// <summary>Turns it, once in a round or at a speed of its own, in degrees a second.</summary>
    private readonly bool m_animateRotation;
    private readonly bool m_clampRotation;
    private readonly bool m_reverseRotation;
    private readonly float m_rotationSpeed = 60;

    /// <summary>Something in the element that stays upright while it turns.</summary>
    private readonly RectTransform? m_objectToCounterRotate;

    private float m_cycleDuration = 1;
    private Vector2 m_startPosition;
    private Quaternion m_startRotation;
    private float m_turned;
    private bool m_isWanted;
    private Routine? m_animation;

    /// <summary>One soft rise in each round, or two quick ones.</summary>
    public enum EffectStyle { Smooth, Pulsed }

    public enum EffectType { Scale, Oscillate, Bounce, Colour, Rotate }

    private RectTransform Target => m_target.OrNull() ?? (RectTransform)Transform;

    public void SimpleEffects_Start()
    {
        m_isWanted = m_playing.Count + m_waiting.Count > 0;
        if (m_isWanted && m_animation is not { IsDone: false })
        {
            m_animation = StartRoutine(CurveSteps.Repeat(BeginRound, Show, () => m_isWanted));
        }
    }

    public void SimpleEffects_StopImmediately() => StopRoutine(m_animation);

    /// <summary>Lets the round end first.</summary>
    public void SimpleEffects_StopGracefully() => m_isWanted = false;

    public void SimpleEffects_SetCycleDuration(float duration) => m_cycleDuration = duration;

    /// <summary>Lets an effect join in with the next round, if its settings would let it be seen.</summary>
    public void StartEffect(EffectType effect)
    {
        if (IsPossible(effect))
        {
            m_waiting.Add(effect);
        }
    }

    /// <summary>Ends one effect at once; the element stays as it is.</summary>
    public void DisableEffect(EffectType effect)
    {
        m_playing.Remove(effect);
        m_waiting.Remove(effect);
    }

    protected override void Awake()
    {
        (m_startPosition, m_startRotation) = (Target.AnchoredPosition, Target.LocalRotation);
        (EffectType Type, bool IsOn)[] settings =
        [
            (EffectType.Scale, m_animateScale), (EffectType.Oscillate, m_oscillate), (EffectType.Bounce, m_bounce), (EffectType.Colour, m_animateColour), (EffectType.Rotate, m_animateRotation),
        ];
        m_playing.UnionWith(settings.Where(setting => setting.IsOn && IsPossible(setting.Type)).Select(static setting => setting.Type));
    }

    protected override void OnEnable()
    {
        if (m_playOnAwake)
        {
            SimpleEffects_Start();
        }
    }

    protected override void OnDisable()
    {
        StopRoutine(m_animation);
        (Target.AnchoredPosition, Target.LocalRotation) = (m_startPosition, m_startRotation);
    }

    private bool IsPossible(EffectType effect) => effect switch
    {
        EffectType.Scale => m_minScale != m_maxScale,
        EffectType.Oscillate => m_maxDisplacement != default || m_maxAngle != 0,
        EffectType.Bounce => m_bounceHeight != 0 && !(m_oscillate && m_maxDisplacement.Y != 0),     // both would move it up
        EffectType.Colour => m_startColour != m_endColour,
        _ => m_clampRotation || m_rotationSpeed != 0,
    };

    private float BeginRound()
    {
        if (m_waiting.Count > 0)
        {
            m_playing.UnionWith(m_waiting);
            m_waiting.Clear();
        }
        return m_cycleDuration;
    }

    private void Show(float share)
    {
        (float sine, float cosine) = MathF.SinCos(share * MathF.Tau);
        float shape = m_effectStyle == EffectStyle.Smooth ? (1 - cosine) / 2 : Math.Abs(sine), way = m_reverseDirection ? -1 : 1;
        Vector2 place = m_startPosition;
        if (m_playing.Contains(EffectType.Scale))
        {
            Target.LocalScale = new Vector3(Vector2.Lerp(m_minScale, m_maxScale, shape), 1);
        }
        if (m_playing.Contains(EffectType.Colour) && Target.GetComponent<Graphic>() is { } graphic)
        {
            graphic.Colour = Colour.Lerp(m_startColour, m_endColour, shape);
        }
        if (m_playing.Contains(EffectType.Oscillate))
        {
            place += new Vector2(sine, cosine) * m_maxDisplacement * way;
            Target.LocalEulerAngles = new Vector3(0, 0, sine * m_maxAngle * way);
        }
        if (m_playing.Contains(EffectType.Bounce))
        {
            place.Y = m_startPosition.Y + (shape * m_bounceHeight);
        }
        if (m_playing.Contains(EffectType.Rotate))
        {
            Turn(m_clampRotation ? share * 360 : (m_turned + (m_rotationSpeed * Time.UnscaledDelta)) % 360);
        }
        Target.AnchoredPosition = place;
    }

    private void Turn(float degrees)
    {
        m_turned = degrees;
        Target.LocalEulerAngles = new Vector3(0, 0, m_reverseRotation ? -degrees : degrees);
        if (m_objectToCounterRotate.OrNull() is { } upright)
        {
            upright.LocalRotation = Quaternion.Inverse(Target.LocalRotation);
        }
    }
}
