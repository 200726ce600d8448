/*
 * Checks that preferences pass from one GameHost to the next and that an unreadable file is not
 * lost. Paths.Writable is static, so it points to a temporary folder during the test and Dispose
 * sets it back.
 */
namespace Engine.Tests;

public sealed class PreferencesTests : IDisposable
{
    private readonly string m_before = Paths.Writable;
    private readonly string m_folder = Directory.CreateTempSubdirectory().FullName;

    public PreferencesTests() => Paths.Writable = m_folder;

    public void Dispose()
    {
        Paths.Writable = m_before;
        Directory.Delete(m_folder, recursive: true);
    }

    [Fact]
    public void What_was_saved_is_there_in_the_next_run_and_damaged_files_are_kept_aside()
    {
        using (new GameHost())
        {
            Preferences.SetFloat("volume", 0.25f);
            Preferences.SetInt("runs", 3);
            Preferences.Save();
            // Set after Save and never written, so the next host reads 3.
            Preferences.SetInt("runs", 4);
        }
        using (new GameHost())
        {
            Assert.Equal((0.25f, 3, 7), (Preferences.GetFloat("volume"), Preferences.GetInt("runs"), Preferences.GetInt("other", 7)));
        }
        string file = Path.Combine(m_folder, "preferences.json");
        File.WriteAllText(file, "{ half");
        using (new GameHost())
        {
            Assert.False(Preferences.HasKey("runs"));
            // Saving writes preferences.json anew; the broken text must still be found beside it.
            Preferences.Save();
            Assert.Equal("{ half", File.ReadAllText(file + ".damaged"));
        }
    }
}
