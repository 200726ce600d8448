/*
 * Checks how NameRules cleans a player's name and tells whether it fits, running one table of
 * names against shared rules of 3 to 8 characters.
 */
using ClientDataApi;

namespace Protocol.Tests;

public class NameRulesTests
{
    private static readonly NameRules s_rules = new(new GlobalSettings
    {
        PlayerNameMinimumLength = 3,
        PlayerNameMaximumLength = 8,
        PlayerNameValidChars = "20,41-5A,61-7A,nonsense,621-64A",
    });

    /// <summary>
    /// The end is trimmed after the cut to eight: "Abcdefg Hij" becomes "Abcdefg " and then
    /// "Abcdefg".
    /// </summary>
    [Theory]
    [InlineData("Mika", "Mika", true)]
    [InlineData("ليلى", "ليلى", true)]
    [InlineData("Bo", "Bo", false)]
    [InlineData("  Mika ", "Mika", false)]
    [InlineData("Annemarie", "Annemari", false)]
    [InlineData("Abcdefg Hij", "Abcdefg", false)]
    [InlineData("<size=900%>Bo", "sizeBo", false)]
    [InlineData("<>  99", null, false)]
    [InlineData(null, null, false)]
    public void Only_allowed_letters_stay(string? name, string? clean, bool fits) =>
        Assert.Equal((clean, fits), (s_rules.Clean(name), name is not null && s_rules.Fits(name)));
}
