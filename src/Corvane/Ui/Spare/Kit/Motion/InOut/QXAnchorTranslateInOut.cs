using Corvane.Ui.Framework;
using static Corvane.Ui.Kit.AnchorSlide;

namespace Corvane.Ui.Kit;

/// <summary>Slides a panel into its parent and out again.</summary>
public sealed class QXAnchorTranslateInOut : QXUIAnimationInOut
{
    private readonly RectTransform? m_targetTransform;
    private readonly SlideType m_motionType;
    private readonly SlideDirection m_translationOnDirection;

    /// <summary>Where the edge that trails on the way in has its anchor, outside and inside; then the leading edge.</summary>
    private readonly float? m_clampedAnchorOut;
    private readonly float? m_clampedAnchorIn;
    private readonly float? m_stretchAnchorOut;
    private readonly float? m_stretchAnchorIn;
    private readonly QXCurve m_translationCurve = null!;
    private AnchorSlide m_way = null!;

    protected override float Length => m_translationCurve.EndTime;

    private RectTransform Target => m_targetTransform.OrNull() ?? (RectTransform)Transform;

    /// <summary>Takes the place where the panel is now as the one to slide to, and comes from just outside of the parent.</summary>
    public void SetAnchorTargetsFromConstants() => m_way = AnchorSlide.To(Target, m_translationOnDirection);

    protected override void Awake() =>
        m_way = new AnchorSlide(m_translationOnDirection, (m_clampedAnchorOut, m_clampedAnchorIn), (m_stretchAnchorOut, m_stretchAnchorIn));

    protected override void Show(float time) => m_way.Show(Target, m_motionType, m_translationCurve.SampleAtTime(time));
}
