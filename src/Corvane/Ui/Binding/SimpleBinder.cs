namespace Corvane.Ui.Binding;

/// <summary>Writes a bindable's value to one member, at each change.</summary>
public sealed class SimpleBinder : BinderNode, ISceneBinding
{
    private BindReference m_source = null!;
    private BindTarget m_target = null!;
    private bool m_invertIfBool;

    protected override IEnumerable<BindReference> BindReferences => [m_source];

    public void Bind(Component source, string member, EngineObject target, string targetMember, bool isInverted)
    {
        (m_source, m_target, m_invertIfBool) = (new BindReference(source, member), new BindTarget(target, targetMember), isInverted);
        BindingUtils.Check(member, m_source.ValueType!, m_target, isInverted);
    }

    protected override void Refresh()
    {
        object? value = m_source.GetValue();
        m_target.SetValue(m_invertIfBool ? value is false : value);
    }
}
