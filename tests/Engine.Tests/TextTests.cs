namespace Engine.Tests;

/// <summary>Lines, scripts and glyphs; measures are in shares of the text size.</summary>
public class TextTests
{
    [Theory]
    [InlineData("one two three", 4f, "one two|three")]
    [InlineData("one two\nthree", 99f, "one two|three")]
    [InlineData("unbreakable", 1f, "unbreakable")]
    [InlineData("12,345/19,867", 4f, "12,345/|19,867")]
    [InlineData("レースを始める", 4.1f, "レースを|始める")]
    [InlineData("", 4f, "")]
    public void Text_breaks_where_a_line_is_full(string text, float width, string lines)
    {
        var found = new List<(ReadOnlyMemory<char> Text, int Start)>();
        LineBreaker.Break(text.AsMemory(), FontWeight.Medium, width, found);
        Assert.Equal(lines, string.Join('|', found.Select(line => line.Text)));
        Assert.All(found, line => Assert.StartsWith(line.Text.ToString(), text[line.Start..], StringComparison.Ordinal));
    }

    [Fact]
    public void Right_to_left_letters_are_drawn_backwards_and_numbers_forwards()
    {
        int[] clusters = [.. TextShaper.Shape("אב 12", FontWeight.Bold).Glyphs.Select(glyph => glyph.Cluster)];
        Assert.Equal([3, 4, 2, 1, 0], clusters);
    }

    [Fact]
    public void Digits_are_of_equal_width_and_a_cut_line_fits()
    {
        float one = TextShaper.Shape("1111", FontWeight.Bold).Width, eight = TextShaper.Shape("8888", FontWeight.Bold).Width;
        Assert.Equal(one, eight, 3);
        string cut = LineBreaker.Shorten("A rather long name", FontWeight.Bold, 5);
        Assert.EndsWith("…", cut, StringComparison.Ordinal);
        Assert.InRange(TextShaper.Shape(cut, FontWeight.Bold).Width, 3, 5);
    }
}
