using Corvane.App;
using Corvane.Platform;

namespace Corvane.Tests;

public sealed class DamagedContentTests
{
    /// <summary>Whatever a game cannot begin without is named, and how to mend it, in place of a stack trace.</summary>
    [Theory]
    [InlineData("project.xml")]
    [InlineData("Game Definitions/game_definitions.bytes")]
    [InlineData("Language Strings/EnglishUS.bytes")]
    [InlineData("Default Player State/default_player_state.bytes")]
    [InlineData("scenes/s_common.xml")]
    [InlineData("scenes/s_menu_home_page.xml")]
    public void A_damaged_file_is_named_with_the_way_to_mend_it(string file)
    {
        using var damaged = new DamagedContent(file);
        using var host = new GameHost();
        string message = Assert.Throws<DamagedContentException>(() => Game.Load()).Message;
        Assert.Contains(Path.GetFileNameWithoutExtension(file), message);
        Assert.Contains("Install the game again", message);
    }
}
