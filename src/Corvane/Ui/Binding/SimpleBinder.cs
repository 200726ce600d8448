namespace Corvane.Ui.Binding;

/// <summary>Writes a bindable's value to one member, at each change.</summary>
public sealed class SimpleBinder : BinderNode, ISceneBinding
{
    private BindTarget m_target = null!;
    private bool m_invertIfBool;

    public BindReference Source { get; } = new();

    public void Bind(EngineObject source, string member, EngineObject target, string targetMember, bool isInverted)
    {
        Source.PointTo(source, member);
        (m_target, m_invertIfBool) = (new BindTarget(target, targetMember), isInverted);
        BindingUtils.Check(member, Source.ValueType!, m_target, isInverted);
    }

    protected override void Refresh()
    {
        object? value = Source.GetRawValue();
        m_target.SetValue(m_invertIfBool ? value is false : value);
    }
}
