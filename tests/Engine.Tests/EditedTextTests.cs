using System.Globalization;

namespace Engine.Tests;

public class EditedTextTests
{
    /// <summary>The keys are those of <see cref="Press"/>. The caret shows as a bar, a selection in brackets.</summary>
    [Theory]
    [InlineData("Mika", "<<x", "Mix|ka")]
    [InlineData("Mika", "((x", "Mix|")]
    [InlineData("Mika", "((<y", "Miy|ka")]
    [InlineData("one two three", "{", "one two |three")]
    [InlineData("one two three", "=", "one two |")]
    [InlineData("a👩‍🚀b", "<-", "a|b")]
    [InlineData("ab", "<<-+", "|b")]
    [InlineData("ab", "*", "[ab]")]
    [InlineData("ab", "*-", "|")]
    [InlineData("12345678", "9👩‍🚀", "123456789|")]
    public void Keys_do_what_writers_expect(string text, string keys, string expected)
    {
        var edited = new EditedText { Text = text, MaxLength = text.Length > 7 && !text.Contains(' ', StringComparison.Ordinal) ? 10 : 0 };
        TextElementEnumerator each = StringInfo.GetTextElementEnumerator(keys);
        while (each.MoveNext())
        {
            Press(edited, each.GetTextElement());
        }
        string selection = edited.Selected.Length > 0 ? $"[{edited.Selected}]" : "|";
        Assert.Equal(expected, edited.Text[..edited.SelectionStart] + selection + edited.Text[edited.SelectionEnd..]);
    }

    private static void Press(EditedText text, string key)
    {
        switch (key)
        {
            case "<": text.Move(-1, word: false, select: false); break;
            case "{": text.Move(-1, word: true, select: false); break;
            case "(": text.Move(-1, word: false, select: true); break;
            case "-": text.Delete(forwards: false, word: false); break;
            case "+": text.Delete(forwards: true, word: false); break;
            case "=": text.Delete(forwards: false, word: true); break;
            case "*": text.SelectAll(); break;
            default: text.Write(key); break;
        }
    }
}
