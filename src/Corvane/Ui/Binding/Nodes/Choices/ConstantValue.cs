namespace Corvane.Ui.Binding;

/// <summary>Several values that stand together in the scene file, one of each type.</summary>
public sealed class ConstantValue : BinderNode
{
    public Bindable<int> IntOutput { get; } = new();

    public Bindable<float> FloatOutput { get; } = new();

    public Bindable<bool> BoolOutput { get; } = new();

    public Bindable<string> StringOutput { get; } = new("");

    public int IntValue { get; set => Change(ref field, value); }

    public float FloatValue { get; set => Change(ref field, value); }

    public bool BoolValue { get; set => Change(ref field, value); }

    public string StringValue { get; set => Change(ref field, value); } = "";

    protected override void Refresh() =>
        (IntOutput.Value, FloatOutput.Value, BoolOutput.Value, StringOutput.Value) = (IntValue, FloatValue, BoolValue, StringValue);

    private void Change<T>(ref T member, T value)
    {
        member = value;
        RefreshIfActive();
    }
}
