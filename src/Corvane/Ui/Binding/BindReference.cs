namespace Corvane.Ui.Binding;

/// <summary>The member from which a binding takes its value.</summary>
public sealed class BindReference(EngineObject target, string memberName)
{
    /// <summary>The type of the values, or null if the member holds no bindable.</summary>
    public Type? ValueType => BindingUtils.GetBindableValueType(BindingUtils.UnderlyingGetType(BindingUtils.GetMemberInfo(target.GetType(), memberName)));

    public object? GetValue() => GetIBindable()?.GetValue();

    public IBindable? GetIBindable() => BindingUtils.GetMemberValue(BindingUtils.GetMemberInfo(target.GetType(), memberName), target) as IBindable;
}
