using System.Text;

namespace Quillon.Texts;

/// <summary>Appends only if a condition holds.</summary>
public static class StringBuilderExtensions
{
    public static StringBuilder Append(this StringBuilder builder, bool condition, char character) => condition ? builder.Append(character) : builder;

    public static StringBuilder Append(this StringBuilder builder, bool condition, string text) => condition ? builder.Append(text) : builder;

    public static StringBuilder AppendLine(this StringBuilder builder, bool condition, string text = "") => condition ? builder.AppendLine(text) : builder;

    /// <summary>Whether certain characters stand at a place.</summary>
    public static bool ContainsAt(this StringBuilder str, int index, IEnumerable<char> chars) => StringExtensions.ContainsAt(str.Length, i => str[i], index, chars);
}
