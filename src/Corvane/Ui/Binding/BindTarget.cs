namespace Corvane.Ui.Binding;

/// <summary>The member that a binding writes.</summary>
public sealed class BindTarget(EngineObject target, string memberName)
{
    /// <summary>What the member takes, or null if it cannot be written.</summary>
    public Type? TargetType => BindingUtils.UnderlyingSetType(BindingUtils.GetMemberInfo(target.GetType(), memberName));

    public void SetValue(object? value) => BindingUtils.SetMemberValue(BindingUtils.GetMemberInfo(target.GetType(), memberName), target, value);
}
