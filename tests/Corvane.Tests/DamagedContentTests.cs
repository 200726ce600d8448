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
        string shipped = Paths.Shipped, folder = Directory.CreateTempSubdirectory("damaged").FullName;
        try
        {
            foreach (string path in Directory.GetFileSystemEntries(shipped))
            {
                Link(path, folder, file.Split('/')[0]);
            }
            foreach (string path in file.Contains('/') ? Directory.GetFiles(Path.Combine(shipped, file.Split('/')[0])) : [])
            {
                Link(path, Path.Combine(folder, file.Split('/')[0]), file.Split('/')[1]);
            }
            byte[] whole = File.ReadAllBytes(Path.Combine(shipped, file));
            File.WriteAllBytes(Path.Combine(folder, file), [.. whole[..(whole.Length / 2)], .. new byte[] { 0xFF, 0xFF, 0xFF, 0xFF, 0x07 }]);
            Paths.Shipped = folder;
            using var host = new GameHost();
            string message = Assert.Throws<DamagedContentException>(() => Game.Load()).Message;
            Assert.Contains(Path.GetFileNameWithoutExtension(file), message);
            Assert.Contains("Install the game again", message);
        }
        finally
        {
            Paths.Shipped = shipped;
            Directory.Delete(folder, recursive: true);
        }
    }

    private static void Link(string path, string folder, string except)
    {
        string name = Path.GetFileName(path);
        if (name != except)
        {
            File.CreateSymbolicLink(Path.Combine(folder, name), path);
        }
        else if (Directory.Exists(path))
        {
            Directory.CreateDirectory(Path.Combine(folder, name));
        }
    }
}
