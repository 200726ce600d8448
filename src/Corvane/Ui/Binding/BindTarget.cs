namespace Corvane.Ui.Binding;

/// <summary>The member that a binding writes.</summary>
public sealed class BindTarget(EngineObject target, string memberName) : IValueTaker
{
    /// <summary>Writes values of the type that came last.</summary>
    private Delegate? m_write;

    /// <summary>What the member takes, or null if it cannot be written.</summary>
    public Type? TargetType => BindingUtils.UnderlyingSetType(BindingUtils.GetMemberInfo(target.GetType(), memberName));

    public void SetValue(object? value) => BindingUtils.SetMemberValue(BindingUtils.GetMemberInfo(target.GetType(), memberName), target, value);

    public void Take<T>(T value)
    {
        if (m_write is not Action<T> write)
        {
            m_write = write = BindingUtils.WriterOf<T>(BindingUtils.GetMemberInfo(target.GetType(), memberName), target);
        }
        write(value);
    }
}
