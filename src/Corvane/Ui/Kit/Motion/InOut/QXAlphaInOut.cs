using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Fades a group or a picture in and out.</summary>
public sealed class QXAlphaInOut : QXUIAnimationInOut
{
    private readonly CanvasGroup? m_targetCanvasGroup;
    private readonly Graphic? m_targetGraphic;
    private readonly QXCurve m_alphaCurve = null!;

    protected override float Length => m_alphaCurve.EndTime;

    protected override void Show(float time)
    {
        float alpha = m_alphaCurve.SampleAtTime(time);
        if (m_targetCanvasGroup.OrNull() is { } group)
        {
            group.Alpha = alpha;
        }
        if (m_targetGraphic.OrNull() is { } graphic)
        {
            graphic.Colour = graphic.Colour with { A = alpha };
        }
    }
}
