/*
 * Adds Lerp to the float arithmetic; renaming IMaths<float> replaces the interface's throwing
 * default.
 */
namespace Quillon;

internal sealed class FloatMaths : NumberMaths<float>, IMaths<float>
{
    public float Lerp(float left, float right, float t) => Engine.Maths.Lerp(left, right, t);
}
