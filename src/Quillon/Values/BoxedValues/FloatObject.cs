/*
 * Gives holders one float to share by reference, initially 0.
 */
namespace Quillon;

public sealed class FloatObject : ValueObject<float>;
