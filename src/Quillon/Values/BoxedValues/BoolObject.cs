/*
 * Gives holders one bool to share by reference, initially false.
 */
namespace Quillon;

public sealed class BoolObject : ValueObject<bool>;
