/*
 * Gives holders one Vector3 to share by reference, initially its type's default.
 */
namespace Quillon;

public sealed class Vector3Object : ValueObject<Vector3>;
