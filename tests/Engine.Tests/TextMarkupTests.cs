namespace Engine.Tests;

public class TextMarkupTests
{
    [Theory]
    [InlineData("Lap 2 <size=70%>/3</>", "Lap 2 /3", "6-8 x0.7")]
    [InlineData("<colour=#FF0000>a<size=50>b</></>c", "abc", "1-2 x0.5|0-2 x1 red")]
    [InlineData("<link=terms>Read", "Read", "0-4 x1 terms")]
    [InlineData("1 < 2 > 1 <b> <size=x> </>", "1 < 2 > 1 <b> <size=x> </>", "")]
    [InlineData("<colour=#GGGGGG>x", "<colour=#GGGGGG>x", "")]
    public void Marks_are_read_and_all_else_stays(string text, string plain, string spans)
    {
        var found = new List<TextSpan>();
        Assert.Equal(plain, TextMarkup.Read(text, found));
        Assert.Equal(spans, string.Join('|', found.Select(span =>
            FormattableString.Invariant($"{span.Start}-{span.End} x{span.Scale}{(span.Colour is null ? "" : " red")}{(span.Link is null ? "" : " " + span.Link)}"))));
    }
}
