namespace Quillon.Editing;

/// <summary>A button beside a field or in its place, which the object hears as an <see cref="IButtonReceiver"/>.</summary>
public sealed class ButtonAttribute(bool replaceField = false, string? buttonText = null) : FieldAttribute
{
    public bool ReplaceField => replaceField;
    public string? ButtonText => buttonText;
}
