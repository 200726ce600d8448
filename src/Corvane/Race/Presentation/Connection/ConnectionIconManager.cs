using System.Collections;
using Corvane.Ui.Kit;

namespace Corvane.Race.Presentation;

/// <summary>
/// Shows how the connection to the race server is: bars that fill, dim or pulse in the colour of the state. The sign leaves once all is well
/// again; else it shrinks after a while, so that it is in nobody's way.
/// </summary>
public sealed class ConnectionIconManager : Component
{
    private readonly RectTransform m_iconParent = null!;
    private readonly CanvasGroup m_canvasGroup = null!;

    /// <summary>Below the sign, which shrinks by itself.</summary>
    private readonly QXPop? m_popController;
    private readonly Colour m_connectionGoodColor = new(0, 1, 0);
    private readonly Colour m_connectionPoorColor = new(1, 235 / 255f, 4 / 255f);
    private readonly Colour m_connectionFailedColor = new(1, 0, 0);
    private readonly Image m_wifiIconOutline = null!;
    private readonly IconSegment[] m_wifiIconSegments = [];
    private readonly int m_segmentsToDimWhenPoor = 2;
    private readonly int m_segmentsToDimWhenUnstable = 3;
    private readonly int m_segmentsToDimWhenFailed = 4;
    private readonly float m_iconFillTime = 1;
    private readonly float m_connectingPulseDuration = 4;
    private readonly float m_iconPersistence = 2;
    private readonly float m_timeUntilRetreat = 3;
    private readonly float m_retreatDuration = 0.5f;
    private readonly float m_scaleWhenRetreated = 0.75f;
    private readonly float m_alphaWhenRetreated = 2 / 3f;
    private Routine? m_persistanceAnimator;
    private Routine? m_iconAnimator;

    private int Last => m_wifiIconSegments.Length - 1;

    /// <summary>The server is back after it was lost, or answers as quickly as it should again. The bars fill in an outline that still has the colour of the trouble.</summary>
    public void Action_ConnectionStatusReconnected() => Show(m_connectionGoodColor, 0, Fade(0, Last, isUp: true), Dismiss());

    public void Action_ConnectionStatusSlow() => Warn(m_connectionPoorColor, m_segmentsToDimWhenPoor, Retreat());

    public void Action_ConnectionStatusUnstable() => Warn(m_connectionPoorColor, m_segmentsToDimWhenUnstable, Retreat());

    public void Action_ConnectionStatusLost() => Warn(m_connectionFailedColor, m_segmentsToDimWhenFailed, Reconnect());

    protected override void Awake() => m_iconParent.SceneObject.SetActive(false);

    /// <summary>Lets so many bars go out. The outline stays as pale as it is, or they would not be missed.</summary>
    private void Warn(Colour colour, int segments, IEnumerator after)
    {
        m_wifiIconOutline.Colour = colour with { A = m_wifiIconOutline.Colour.A };
        Show(colour, 1, Fade(Last, Last - segments + 1, isUp: false), after);
    }

    private void Show(Colour colour, float alpha, IEnumerator animation, IEnumerator after)
    {
        StopRoutine(m_persistanceAnimator);
        m_iconParent.SceneObject.SetActive(true);
        m_iconParent.LocalScale = Vector3.One;
        m_canvasGroup.Alpha = 1;
        m_popController.OrNull()?.ForceFinish();                            // it may still shrink, and would be gone with the new trouble
        m_popController.OrNull()?.Pop();
        Animate(colour, alpha, animation);
        m_persistanceAnimator = StartRoutine(after);
    }

    private void Animate(Colour colour, float alpha, IEnumerator animation)
    {
        StopRoutine(m_iconAnimator);
        foreach (IconSegment segment in m_wifiIconSegments)
        {
            segment.SegmentImage.Colour = colour with { A = alpha };
        }
        m_iconAnimator = StartRoutine(animation);
    }

    private IEnumerator Dismiss()
    {
        yield return new WaitForRealSeconds(m_iconPersistence);
        if (m_popController.OrNull() is { } pop)
        {
            pop.ForceUnPop();
        }
        else
        {
            m_iconParent.SceneObject.SetActive(false);
        }
    }

    private IEnumerator Reconnect()
    {
        yield return new WaitForRealSeconds(m_iconPersistence);
        Animate(m_connectionFailedColor, 0, Pulse(Last - m_segmentsToDimWhenFailed + 1, Last));
        yield return Retreat();
    }

    private IEnumerator Retreat()
    {
        yield return new WaitForRealSeconds(m_timeUntilRetreat);
        for (float time = 0; time <= m_retreatDuration; time += Time.UnscaledDelta)
        {
            Set(time / m_retreatDuration);
            yield return null;
        }
        Set(1);

        void Set(float share)
        {
            m_canvasGroup.Alpha = float.Lerp(1, m_alphaWhenRetreated, share);
            m_iconParent.LocalScale = new Vector3(new Vector2(float.Lerp(1, m_scaleWhenRetreated, share)), 1);
        }
    }

    /// <summary>Lets one bar after the other fill, or flash up and go out.</summary>
    private IEnumerator Fade(int first, int last, bool isUp)
    {
        float duration = SetTimes(first, last, m_iconFillTime);
        for (float time = 0; time < m_iconFillTime + Time.UnscaledDelta; time += Time.UnscaledDelta)
        {
            foreach (IconSegment segment in m_wifiIconSegments)
            {
                bool hasBegun = segment.Advance(Math.Min(time, m_iconFillTime), duration);
                segment.Alpha = hasBegun ? Math.Abs(MathF.Sin((isUp ? MathF.PI / 2 : MathF.PI) * segment.Progress)) : isUp ? 0 : 1;
            }
            yield return null;
        }
    }

    /// <summary>Runs a light through the bars, to and fro, until something else is shown.</summary>
    private IEnumerator Pulse(int first, int last)
    {
        float duration = SetTimes(first, last, m_connectingPulseDuration), turn = duration / 2, end = m_connectingPulseDuration - turn;
        (float time, int direction) = (0, 1);
        while (true)
        {
            foreach (IconSegment segment in m_wifiIconSegments)
            {
                segment.Alpha = segment.Advance(time, duration) ? Math.Abs(MathF.Sin(MathF.PI * segment.Progress)) : 0;
            }
            time += Time.UnscaledDelta * direction;
            if (time > end || (direction < 0 && time < turn))
            {
                (time, direction) = direction > 0 ? (end, -1) : (turn, 1);
            }
            yield return null;
        }
    }

    /// <summary>Lets the bars begin one after the other, and tells how long each of them takes.</summary>
    private float SetTimes(int first, int last, float together)
    {
        (first, last) = (Math.Clamp(first, 0, Last), Math.Clamp(last, 0, Last));
        float duration = together / (m_wifiIconSegments.Length + 1) * 2;
        for (int i = 0; i <= Last; i++)
        {
            m_wifiIconSegments[i].StartTime = i >= Math.Min(first, last) && i <= Math.Max(first, last) ? Math.Abs(i - first) * duration / 2 : null;
        }
        return duration;
    }
}
