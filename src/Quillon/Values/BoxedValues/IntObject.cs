/*
 * Gives holders one int to share by reference, initially 0.
 */
namespace Quillon;

public sealed class IntObject : ValueObject<int>;
