namespace Quillon;

/// <summary>A value that holders share: each of them sees the others' changes.</summary>
public class ValueObject<T>
{
    public T? Value { get; set; }
}

public sealed class BoolObject : ValueObject<bool>;

public sealed class IntObject : ValueObject<int>;

public sealed class FloatObject : ValueObject<float>;

public sealed class Vector3Object : ValueObject<Vector3>;

public sealed class QuaternionObject : ValueObject<Quaternion>;
