namespace Corvane.Ui.Binding;

/// <summary>The arguments of elements that only name an object.</summary>
public sealed class JSONObjectReference
{
    public string ObjectGuid = "";
}
