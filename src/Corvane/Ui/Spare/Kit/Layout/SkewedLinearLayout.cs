namespace Corvane.Ui.Kit;

/// <summary>Places elements one after the other, on a slanting line.</summary>
public abstract class SkewedLinearLayout(int along) : LinearLayout(along)
{
    private readonly Vector2 m_skew;
    private readonly bool m_useLocalInsteadOfAnchored;

    public override void Arrange(int axis)
    {
        base.Arrange(axis);
        if (axis == 1)                                                      // both places are known by now
        {
            GroupSkew.Skew(LayoutChildren, m_skew, m_useLocalInsteadOfAnchored);
        }
    }
}
