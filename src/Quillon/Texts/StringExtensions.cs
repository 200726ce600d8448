/*
 * Extension methods that test, clean, cut and rewrite strings and keep no state between calls.
 * MakeNumeric and MakeAlphanumeric filter through Only, while the methods that remove or insert a
 * part work out an index and leave the edit to TryRemove or TryInsert. When those report false,
 * they hand back the value unchanged. Methods that take a nullable string accept null; the others
 * expect a text. Substrings are compared ordinally, so case counts and the culture does not.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;

namespace Quillon.Texts;

/// <summary>What texts lack.</summary>
public static class StringExtensions
{
    /// <summary>How many digits minutes and seconds have at least.</summary>
    public const int DigitCount = 2;

    /// <summary>Whether no letter is small.</summary>
    public static bool IsUpper(this string text) => !text.Any(char.IsLower);

    /// <summary>Whether no letter is a capital.</summary>
    public static bool IsLower(this string text) => !text.Any(char.IsUpper);

    /// <summary>
    /// True for an empty text too, since All finds no character that breaks the rule.
    /// </summary>
    public static bool IsBlank(this string text) => text.All(char.IsWhiteSpace);

    /// <summary>Writes "HTMLParser 2" as "html_parser_2".</summary>
    [return: NotNullIfNotNull(nameof(value))]
    public static string? ToSnake(this string? value, CultureInfo? cultureInfo = null, bool snakeBeforeDigitGroup = true, bool snakeAfterDigitGroup = true)
    {
        if (string.IsNullOrEmpty(value))
        {
            return value;
        }
        var snake = new StringBuilder();
        // Both hold characters in their original case, because the builder has only small letters
        // and could not show where a word begins.
        char last = '\0', previous = '\0';
        foreach (char c in value)
        {
            if (!char.IsLetterOrDigit(c))
            {
                // A run of separators gives one underscore, and one at the start gives none while
                // the builder is empty: "--a  b" becomes "a_b".
                last = snake.Length > 0 && last != '_' ? Append('_') : last;
                continue;
            }
            // A break falls between letters and digits if the flags ask for it, and between a
            // small letter and a capital. "Level2Boss" becomes "level_2_boss", or "level2boss"
            // with both flags off.
            if ((snakeAfterDigitGroup && char.IsLetter(c) && char.IsDigit(last)) || (snakeBeforeDigitGroup && char.IsDigit(c) && char.IsLetter(last)) || (char.IsLower(last) && char.IsUpper(c)))
            {
                last = Append('_');
            }
            else if (char.IsUpper(previous) && char.IsUpper(last) && char.IsLower(c))
            {
                // The last capital of a run belongs to the next word, which shows only once a
                // small letter follows. At the "a" of "HTMLParser" the builder holds "htmlp" and
                // becomes "html_p".
                snake.Insert(snake.Length - 1, '_');
            }
            last = Append(c);
        }
        // A separator at the end has already left its underscore, which is cut here; a text of
        // separators alone ends up empty.
        return snake.ToString().TrimEnd('_');

        char Append(char next)
        {
            snake.Append(char.ToLower(next, cultureInfo ?? CultureInfo.InvariantCulture));
            // Runs before the caller assigns the result to last, so previous gets the character
            // before the new one.
            previous = last;
            return next;
        }
    }

    /// <summary>Writes "HTMLParser" as "HTML Parser".</summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? AddSpaces(this string? text)
    {
        if (string.IsNullOrWhiteSpace(text))
        {
            return text;
        }
        var spaced = new StringBuilder(text);
        // Goes backwards, so that a space put in at i does not shift the places still to be
        // visited.
        for (int i = text.Length - 1; i > 0; i--)
        {
            // Within a run of capitals only the one before a small letter gets a space: in
            // "HTMLParser" that is P, not T, M or L.
            bool beginsWord = i + 1 < text.Length && char.IsLower(text[i + 1]);
            if (char.IsUpper(text[i]) && (char.IsUpper(text[i - 1]) ? beginsWord : text[i - 1] != ' '))
            {
                spaced.Insert(i, ' ');
            }
        }
        return spaced.ToString();
    }

    /// <summary>The number in a text, whatever the language; 0 in an empty one.</summary>
    public static float ToFloatInvariant(this string? text) => string.IsNullOrWhiteSpace(text) ? 0 : float.Parse(text, CultureInfo.InvariantCulture);

    public static string RemoveWhitespace(this string text) => string.Concat(text.Where(c => !char.IsWhiteSpace(c)));

    /// <summary>Keeps digits and the characters named; a text of white space alone stays.</summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? MakeNumeric(this string? text, params char[]? characterExceptions) => text.Only(char.IsDigit, characterExceptions);

    /// <summary>Keeps letters, digits and the characters named; a text of white space alone stays.</summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? MakeAlphanumeric(this string? text, params char[]? characterExceptions) => text.Only(char.IsLetterOrDigit, characterExceptions);

    /// <summary>
    /// White space counts as special unless it is among the exceptions; an empty text has none.
    /// </summary>
    public static bool HasSpecialChars(this string value, params char[]? characterExceptions) => value.Any(c => !char.IsLetterOrDigit(c) && characterExceptions?.Contains(c) != true);

    public static bool IsIndexValid(this string? text, int index) => text is not null && index >= 0 && index < text.Length;

    public static bool TryGetCharacter(this string text, int index, out char character)
    {
        // The index is tested before the text is read, so a null text or an index outside it gives
        // '\0' and false, not an exception.
        character = text.IsIndexValid(index) ? text[index] : '\0';
        return text.IsIndexValid(index);
    }

    /// <summary>Cuts a text that is too long and puts the suffix after it.</summary>
    public static string Truncate(this string text, int maxLength, string truncateSuffix = "") => text.Length > maxLength ? text[..maxLength] + truncateSuffix : text;

    /// <summary>
    /// Takes the ending off once only: "abab" without "ab" is "ab".
    /// </summary>
    public static string TrimEndString(this string input, string? trim) => !string.IsNullOrEmpty(trim) && input.EndsWith(trim, StringComparison.Ordinal) ? input[..^trim.Length] : input;

    /// <summary>Minutes and seconds with two digits each, after some text.</summary>
    public static string Format0PlaceholderTime(this string str, int minutes, int seconds, bool addNegativeSign = true) =>
        $"{str}{(addNegativeSign && (minutes < 0 || seconds < 0) ? "-" : "")}{Get0PlaceholderFormat(minutes, DigitCount)}:{Get0PlaceholderFormat(seconds, DigitCount)}";

    /// <summary>A number without its sign, with at least so many digits.</summary>
    public static string Get0PlaceholderFormat(int number, int digitCount) => Math.Abs((long)number).ToString("D" + digitCount.ToString(CultureInfo.InvariantCulture), CultureInfo.InvariantCulture);

    /// <summary>
    /// Counts characters, so a tab is one; a text of white space alone is all indent.
    /// </summary>
    public static int GetIndentSize(this string? text) => text is null ? 0 : text.Length - text.TrimStart().Length;

    /// <summary>
    /// Null, empty and blank texts give 0 as well, so 0 does not prove that a character stands
    /// there.
    /// </summary>
    public static int GetLastNonWhiteSpaceIndex(this string? text) => text is null ? 0 : Math.Max(text.TrimEnd().Length - 1, 0);

    /// <summary>
    /// An empty substring must give -1 here, because IndexOf would find it at 0 and the removal
    /// would count as done.
    /// </summary>
    public static bool TryRemoveFirstSubstring(this string? value, string? substring, out string? newValue) =>
        TryRemove(value, substring, string.IsNullOrEmpty(value) || string.IsNullOrEmpty(substring) ? -1 : value.IndexOf(substring, StringComparison.Ordinal), out newValue);

    public static bool TryRemoveLastSubstring(this string? value, string? substring, out string? newValue) =>
        TryRemove(value, substring, string.IsNullOrEmpty(value) || string.IsNullOrEmpty(substring) ? -1 : value.LastIndexOf(substring, StringComparison.Ordinal), out newValue);

    /// <summary>Puts a text after the indent.</summary>
    public static bool TryInsertFirstText(this string? value, string? firstText, out string? newValue) => TryInsert(value, firstText, value.GetIndentSize(), out newValue);

    /// <summary>Puts a text before the white space at the end.</summary>
    public static bool TryInsertLastText(this string? value, string? lastText, out string? newValue) => TryInsert(value, lastText, value?.TrimEnd().Length ?? 0, out newValue);

    /// <summary>Whether certain characters stand at a place.</summary>
    public static bool ContainsAt(this string str, int index, IEnumerable<char> chars) => ContainsAt(str.Length, i => str[i], index, chars);

    internal static bool ContainsAt(int length, Func<int, char> at, int index, IEnumerable<char> chars)
    {
        int next = index;
        // The length is tested before each read, so a match cut off by the end fails without a
        // call to at. An empty sequence does not move next and counts only if the length is 0. For
        // "abcd", index 1 and "bc", next goes from 1 to 3 and the result is true.
        return index >= 0 && index <= length && chars.All(c => next < length && at(next++) == c) && (next > index || length == 0);
    }

    private static string? Only(this string? text, Func<char, bool> isKept, char[]? characterExceptions) =>
        string.IsNullOrWhiteSpace(text) ? text : string.Concat(text.Where(c => isKept(c) || characterExceptions?.Contains(c) == true));

    /// <summary>
    /// A negative index means not found. Callers pass another one only if both texts have
    /// characters, which the two null-forgiving marks rely on.
    /// </summary>
    private static bool TryRemove(string? value, string? substring, int index, out string? newValue)
    {
        newValue = index < 0 ? value : value!.Remove(index, substring!.Length);
        return index >= 0;
    }

    /// <summary>
    /// The index is used only if both texts have characters, so callers may pass 0 for null. With "
    /// foo" and index 2, "// " gives "  // foo".
    /// </summary>
    private static bool TryInsert(string? value, string? text, int index, out string? newValue)
    {
        bool isPossible = !string.IsNullOrEmpty(value) && !string.IsNullOrEmpty(text);
        newValue = isPossible ? value!.Insert(index, text!) : value;
        return isPossible;
    }
}
