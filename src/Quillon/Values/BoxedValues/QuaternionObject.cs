/*
 * Gives holders one Quaternion to share by reference, initially its type's default.
 */
namespace Quillon;

public sealed class QuaternionObject : ValueObject<Quaternion>;
