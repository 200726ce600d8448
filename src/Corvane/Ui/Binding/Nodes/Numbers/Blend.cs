namespace Corvane.Ui.Binding;

/// <summary>Moves from one value to another once it is told to.</summary>
public sealed class Blend<T> : BinderNode
{
    private readonly float m_blendTime;
    private float m_blendCurrentTime;
    private Routine? m_blending;

    public new BindReference<T> Start { get; } = new();

    public BindReference<T> End { get; } = new();

    public Bindable<T> Output { get; } = new();

    /// <summary>Begins anew, also when it is on its way.</summary>
    public void StartBlend()
    {
        if (m_blendTime > 0)
        {
            RoutineUtils.StopUtilRoutine(ref m_blending);
            m_blendCurrentTime = 0;
            m_blending = RoutineUtils.Predicate(Step, () => m_blendCurrentTime < m_blendTime);
        }
    }

    protected override void Refresh()
    {
        if (m_blendTime > 0)
        {
            Output.Value = MathUtilities.Lerp(Start.Value, End.Value, m_blendCurrentTime / m_blendTime)!;
        }
    }

    private void Step()
    {
        m_blendCurrentTime += Time.Delta;
        RefreshIfActive();
    }
}
