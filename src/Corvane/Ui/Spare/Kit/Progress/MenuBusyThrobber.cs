using System.Collections;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Lights one segment after the other while the menus wait for something; each fades out behind the next.</summary>
public sealed class MenuBusyThrobber : Component
{
    private readonly Image[] m_segments = [];

    /// <summary>How a segment comes and goes; as everywhere without it.</summary>
    private readonly AnimationCurve? m_colourLerpOverride;
    private readonly Colour m_dimmedColour = Colour.Parse("#000000");
    private readonly Colour m_litColour = Colour.White;

    /// <summary>Seconds for all segments.</summary>
    private readonly float m_speed = 5;

    /// <summary>How long a segment goes on shining, in turns of the next ones.</summary>
    private readonly float m_overlap = 1;

    /// <summary>Whether the light runs back from the last one, not on to the first.</summary>
    private readonly bool m_pingPong;
    private readonly bool m_playOnAwake = true;
    private bool m_playing;
    private Routine? m_animation;

    public void ThrobberStart()
    {
        m_playing = true;
        if (m_segments.Length > 1 && m_animation is not { IsDone: false } && QXUIEffectManager.Instance.OrNull() is { } style)
        {
            AnimationCurve curve = m_colourLerpOverride is { Keys.Count: > 1 } own ? own : style.MenuThrobberColourLerpCurve;
            m_animation = StartRoutine(Run(curve));
        }
    }

    /// <summary>Lets the light come to the end of its round.</summary>
    public void ThrobberStop() => m_playing = false;

    protected override void OnEnable()
    {
        Dim();
        if (m_playOnAwake)
        {
            ThrobberStart();
        }
    }

    protected override void OnDisable() => StopRoutine(m_animation);

    private IEnumerator Run(AnimationCurve curve)
    {
        yield return CurveSteps.Repeat(() => m_speed, share => Show(share, curve), () => m_playing);
        Dim();
    }

    private void Dim() => Array.ForEach(m_segments, segment => segment.Colour = m_dimmedColour);

    private void Show(float share, AnimationCurve curve)
    {
        int round = m_pingPong ? 2 * (m_segments.Length - 1) : m_segments.Length;
        for (int i = 0; i < m_segments.Length; i++)
        {
            float age = Maths.Repeat((share * round) - i, round);
            age = m_pingPong ? Math.Min(age, Maths.Repeat((share * round) + i, round)) : age;
            float lit = Maths.Clamp01(curve.Evaluate(Math.Min(1, age / (1 + m_overlap)) * curve.LastTime));
            m_segments[i].Colour = Colour.Lerp(m_dimmedColour, m_litColour, lit);
        }
    }
}
