using System.Collections.Concurrent;
using System.Text.Json;
using Corvane.App;
using Corvane.Platform;

namespace Corvane.Tests;

/// <summary>The program that tells a player something while the game is closed.</summary>
public sealed class DesktopNoticesTests
{
    private static readonly TimeSpan s_pause = TimeSpan.FromMilliseconds(20), s_patience = TimeSpan.FromSeconds(20);

    [Fact]
    public async Task It_tells_each_notice_once_when_it_is_due_and_ends_when_the_game_is_back()
    {
        string folder = Directory.CreateTempSubdirectory().FullName, file = Path.Combine(folder, "notices.json");
        DateTime now = DateTime.UtcNow;
        File.WriteAllText(file, JsonSerializer.Serialize(new PlannedNotice[] { new(now.AddHours(-1), "past"), new(now.AddSeconds(1), "soon"), new(now.AddHours(1), "later") }));
        File.SetLastWriteTimeUtc(file, now);                                // what came before the plan is past
        var told = new ConcurrentQueue<string>();
        Task waiting = Task.Run(() => new DesktopNotices(folder).Wait(Tell, s_pause), TestContext.Current.CancellationToken);
        while (told.IsEmpty && DateTime.UtcNow < now + s_patience)
        {
            await Task.Delay(s_pause, TestContext.Current.CancellationToken);
        }
        await Task.Delay(s_pause * 5, TestContext.Current.CancellationToken);
        File.Delete(file);
        await waiting.WaitAsync(s_patience, TestContext.Current.CancellationToken);
        Assert.Equal(["soon"], told);

        bool Tell(string text)
        {
            told.Enqueue(text);
            return true;
        }
    }
}
