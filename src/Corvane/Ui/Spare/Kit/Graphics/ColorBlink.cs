/*
 * Blends the graphics from their own colours to the target and back in a routine, once or in a
 * loop. Play records the colours that Show blends from, and Stop puts them back, also when the
 * component is disabled.
 */
namespace Corvane.Ui.Kit;

/// <summary>Lets graphics flash in another colour, to draw the eye.</summary>
public sealed class ColorBlink : Component
{
    private readonly Graphic[] m_graphicElements = [];
    private readonly Colour m_targetColor = Colour.White;
    private readonly float m_seconds = 0.4f;
    private readonly bool m_loop;
    private readonly bool m_playOnEnable;
    private Colour[] m_graphicElementsBaseColor = [];
    private Routine? m_currentProcess;

    public void Play()
    {
        // Has to come before the colours are recorded: otherwise a second Play in mid-flash would
        // take a half-blended colour for the graphic's own.
        Stop();
        m_graphicElementsBaseColor = [.. m_graphicElements.Select(graphic => graphic.Colour)];
        // The cosine makes a smooth rise and fall: share 0 gives 0, 0.5 gives the full target
        // colour, and 1 gives 0 again.
        m_currentProcess = StartRoutine(CurveSteps.Repeat(() => m_seconds, share => Show((1 - MathF.Cos(MathF.Tau * share)) / 2), () => m_loop));
    }

    protected override void OnEnable()
    {
        if (m_playOnEnable)
        {
            Play();
        }
    }

    protected override void OnDisable() => Stop();

    private void Stop()
    {
        StopRoutine(m_currentProcess);
        Show(0);
    }

    private void Show(float share)
    {
        for (int i = 0; i < m_graphicElementsBaseColor.Length; i++)
        {
            m_graphicElements[i].Colour = Colour.Lerp(m_graphicElementsBaseColor[i], m_targetColor, share);
        }
    }
}
