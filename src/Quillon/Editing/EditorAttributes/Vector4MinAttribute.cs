/*
 * Raises each of four components to its minimum; NaN becomes the minimum too.
 */
namespace Quillon.Editing;

public sealed class Vector4MinAttribute(Vector4 minimum) : FieldAttribute
{
    public Vector4MinAttribute(float minimum) : this(new Vector4(minimum)) { }
    public Vector4 ClampValue(Vector4 value) => Vector4.MaxNumber(value, minimum);
}
