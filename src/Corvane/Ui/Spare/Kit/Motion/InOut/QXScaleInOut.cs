/*
 * Scales the target, or its own transform if none is set, by sampling one curve for width and one
 * for height at the same time.
 */
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Lets an element grow into its place and shrink again.</summary>
public sealed class QXScaleInOut : QXUIAnimationInOut
{
    private readonly Transform? m_targetTransform;
    private readonly QXCurve m_xCurve = null!;
    private readonly QXCurve m_yCurve = null!;

    /// <summary>
    /// The longer curve decides: ends at 0.2 and 0.3 give 0.3.
    /// </summary>
    protected override float Length => Math.Max(m_xCurve.EndTime, m_yCurve.EndTime);

    protected override void Show(float time) =>
        (m_targetTransform.OrNull() ?? Transform).LocalScale = new Vector3(m_xCurve.SampleAtTime(time), m_yCurve.SampleAtTime(time), 1);
}
