using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>The interface's one store of style in motion: the curves that everything animated follows, and which sound belongs to which cue.</summary>
public sealed class QXUIEffectManager : ComponentSingleton<QXUIEffectManager>
{
    private readonly AnimationCurve m_onPressBounceCurve = new();
    private readonly AnimationCurve m_onReleaseBounceCurve = new();
    private readonly AnimationCurve m_onDisabledPressShakeCurve = new();
    private readonly AnimationCurve m_onEnableBounceCurve = new();
    private readonly AnimationCurve m_uiClampedSlideAnimationCurve = new();
    private readonly AnimationCurve m_uiUnclampedSlideAnimationCurve = new();
    private readonly AnimationCurve m_bubblePowerupPopCurve = new();
    private readonly AnimationCurve m_menuThrobberColourLerpCurve = new();
    private readonly AnimationCurve m_FTUEHandBounceCurve = new();
    private readonly AnimationCurve m_FTUEHandUrgencyOverTime = new();
    private readonly AnimationCurve m_UIScaleChangerIncreaseCurve = new();
    private readonly AnimationCurve m_UIScaleChangerDecreaseCurve = new();
    private readonly AnimationCurve m_effectCurveSmooth = new();
    private readonly AnimationCurve m_effectCurvePulse = new();
    private readonly AnimationCurve m_attackFeedbackAlphaCurve = new();
    private readonly Vector2 m_disableWobbleScaler = new(10, 0);
    private readonly Colour m_disabledGradientStartColour = Colour.Parse("#B9CAD0");
    private readonly Colour m_disabledGradientEndColour = Colour.Parse("#9FB4BB");
    private readonly QXAudioCueKVP[] m_audioCueList = [];
    private readonly Dictionary<QXAudioTypes, AudioClip> m_audioCues = [];

    /// <summary>Scale of a control from the moment in which it is pressed.</summary>
    public AnimationCurve OnPressCurve => m_onPressBounceCurve;

    /// <summary>The same from the moment in which it is let go.</summary>
    public AnimationCurve OnReleaseCurve => m_onReleaseBounceCurve;

    /// <summary>How far a control that is switched off shakes when it is pressed, as a share of <see cref="DisableWobbleScaler"/>.</summary>
    public AnimationCurve OnDisabledPressCurve => m_onDisabledPressShakeCurve;

    /// <summary>Scale of what pops in; backwards, of what pops out.</summary>
    public AnimationCurve OnEnableBounceCurve => m_onEnableBounceCurve;

    /// <summary>The share of its way that something has slid, over one unit of time.</summary>
    public AnimationCurve ClampedSlideCurve => m_uiClampedSlideAnimationCurve;

    /// <summary>The same with a way beyond the goal and back.</summary>
    public AnimationCurve UnclampedSlideCurve => m_uiUnclampedSlideAnimationCurve;

    /// <summary>Scale of a bubble before the player's eyes from the moment in which it bursts.</summary>
    public AnimationCurve BubblePowerupPopCurve => m_bubblePowerupPopCurve;

    public AnimationCurve MenuThrobberColourLerpCurve => m_menuThrobberColourLerpCurve;

    /// <summary>How far a hand that points at something is on its way there, as a share of that way.</summary>
    public AnimationCurve FTUEHandBounceCurve => m_FTUEHandBounceCurve;

    /// <summary>The seconds that such a hand takes there and back, by how long it has been pointing.</summary>
    public AnimationCurve FTUEHandUrgencyCurve => m_FTUEHandUrgencyOverTime;

    public AnimationCurve ScaleChangerIncreaseCurve => m_UIScaleChangerIncreaseCurve;

    public AnimationCurve ScaleChangerDecreaseCurve => m_UIScaleChangerDecreaseCurve;

    public AnimationCurve EffectCurveSmooth => m_effectCurveSmooth;

    public AnimationCurve EffectCurvePulse => m_effectCurvePulse;

    /// <summary>How much has faded in, over one unit of time.</summary>
    public AnimationCurve AttackFeedbackAlphaCurve => m_attackFeedbackAlphaCurve;

    public Vector2 DisableWobbleScaler => m_disableWobbleScaler;

    /// <summary>What colour runs turn into while their control is switched off.</summary>
    public (Colour Start, Colour End) DisabledGradient => (m_disabledGradientStartColour, m_disabledGradientEndColour);

    /// <summary>Plays the sound of a cue; nothing when it has none.</summary>
    public void PlayAudioClip(QXAudioTypes cue, float volume = 1) => PlayAudioClipWithSemitoneOffset(cue, 1, volume);

    public void PlayAudioClipWithSemitoneOffset(QXAudioTypes cue, int semitoneOffset, float volume = 1)
    {
        if (m_audioCues.TryGetValue(cue, out AudioClip? clip))
        {
            UISoundEffectManager.Instance.OrNull()?.PlayAudioClipWithSemitoneOffset(clip, semitoneOffset, volume);
        }
    }

    protected override void Awake()
    {
        base.Awake();
        foreach (QXAudioCueKVP cue in m_audioCueList)
        {
            if (cue.Key != QXAudioTypes.None && cue.Value.OrNull() is { } clip)
            {
                m_audioCues.TryAdd(cue.Key, clip);
            }
        }
    }

    /// <summary>A cue with its sound, as scenes list them.</summary>
    public sealed class QXAudioCueKVP
    {
        public QXAudioTypes Key { get; private set; }

        public AudioClip? Value { get; private set; }
    }
}
