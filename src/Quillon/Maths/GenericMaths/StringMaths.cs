/*
 * Adds strings by joining them; a null operand counts as empty.
 */
namespace Quillon;

internal sealed class StringMaths : IMaths<string>
{
    public string Add(string left, string right) => left + right;
}
