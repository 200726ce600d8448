/*
 * Blends all target graphics to the colour at the chosen index, over time or at once. Each change
 * starts from the colours the graphics have at that moment.
 */
namespace Corvane.Ui.Kit;

/// <summary>Gives graphics one of several colours.</summary>
public sealed class GraphicColorSwitcher : GraphicParameterSwitcher
{
    private readonly Graphic[] m_targetGraphics = [];
    private readonly Colour[] m_colors = [];

    /// <summary>Seconds in which one colour turns into the next.</summary>
    private readonly float m_lerpTime;
    private Routine? m_lerpAnim;

    protected override int Count => m_colors.Length;

    protected override void Show(int index)
    {
        // Stopped first, so that two routines do not write to the same graphics; the new blend
        // goes on from wherever the old one had come.
        StopRoutine(m_lerpAnim);
        Colour[] before = [.. m_targetGraphics.Select(graphic => graphic.Colour)];
        if (m_lerpTime > 0 && SceneObject.ActiveInHierarchy)
        {
            m_lerpAnim = StartRoutine(CurveSteps.Glide(m_lerpTime, share => Blend(before, m_colors[index], share)));
        }
        else
        {
            // A share of 1 sets the colour outright, with no time given or while the object is
            // inactive.
            Blend(before, m_colors[index], 1);
        }
    }

    private void Blend(Colour[] from, Colour to, float share)
    {
        for (int i = 0; i < m_targetGraphics.Length; i++)
        {
            m_targetGraphics[i].Colour = Colour.Lerp(from[i], to, share);
        }
    }
}
