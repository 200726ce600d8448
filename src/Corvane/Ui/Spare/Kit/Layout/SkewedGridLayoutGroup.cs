namespace Corvane.Ui.Kit;

/// <summary>Places elements in rows that stand on a slanting line.</summary>
public sealed class SkewedGridLayoutGroup : GridLayout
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
