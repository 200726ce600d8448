namespace Quillon;

/// <summary>Vectors and colours can be added and mixed only.</summary>
internal sealed class MixingMaths<T>(Func<T, T, T> add, Func<T, T, T> subtract, Func<T, T, float, T> lerp) : IMaths<T>
{
    public T Add(T left, T right) => add(left, right);

    public T Subtract(T left, T right) => subtract(left, right);

    public T Lerp(T left, T right, float t) => lerp(left, right, Engine.Maths.Clamp01(t));
}
