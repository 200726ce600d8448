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
        if (m_invertIfBool)
        {
            m_target.Take(Source.GetIBindable() is Bindable<bool> { Value: false });
        }
        else if (Source.GetIBindable() is { } source)
        {
            source.PassTo(m_target);
        }
        else
        {
            m_target.SetValue(null);
        }
    }
}
