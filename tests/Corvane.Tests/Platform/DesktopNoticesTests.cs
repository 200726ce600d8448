using System.Collections.Concurrent;
using Corvane.App;
using Corvane.Platform;

namespace Corvane.Tests;

/// <summary>The program that tells the players of a machine something while their games are closed.</summary>
public sealed class DesktopNoticesTests
{
    private static readonly TimeSpan s_pause = TimeSpan.FromMilliseconds(20), s_patience = TimeSpan.FromSeconds(20);

    [Fact]
    public async Task Each_notice_is_told_once_when_it_is_due_with_the_players_names_until_all_games_are_back()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        DesktopNotices anna = new(folder, "Anna's folder"), ben = new(folder, "Ben's folder");
        DateTime now = DateTime.UtcNow, soon = now.AddSeconds(2);
        anna.Keep("Anna", [new(now.AddHours(-1), "past"), new(soon, "for both"), new(now.AddHours(1), "later")]);
        ben.Keep("Ben", [new(soon, "for both"), new(soon, "for one"), new(now.AddHours(1), "later")]);
        var told = new ConcurrentQueue<string>();
        Task waiting = Task.Run(() => DesktopNotices.Wait(folder, Tell, _ => { }, s_pause), TestContext.Current.CancellationToken);
        while (told.Count < 2 && DateTime.UtcNow < now + s_patience)
        {
            await Task.Delay(s_pause, TestContext.Current.CancellationToken);
        }
        await Task.Delay(s_pause * 5, TestContext.Current.CancellationToken);
        anna.Forget();
        ben.Forget();
        await waiting.WaitAsync(s_patience, TestContext.Current.CancellationToken);
        Assert.Equal(["Anna, Ben: for both", "Ben: for one"], told.Order());

        uint Tell(string text)
        {
            told.Enqueue(text);
            return (uint)told.Count;
        }
    }

    /// <summary>Also the last notice, after which there is nothing more to tell.</summary>
    [Fact]
    public async Task A_notice_leaves_the_desktop_when_all_whom_it_was_for_have_been_back()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        DesktopNotices anna = new(folder, "Anna's folder"), ben = new(folder, "Ben's folder");
        DateTime soon = DateTime.UtcNow.AddSeconds(2);
        anna.Keep("Anna", [new(soon, "for both"), new(soon, "for one")]);
        ben.Keep("Ben", [new(soon, "for both")]);
        var desktop = new ConcurrentDictionary<uint, string>();
        uint shown = 0;
        Task waiting = Task.Run(() => DesktopNotices.Wait(folder, text => desktop.TryAdd(++shown, text) ? shown : 0, number => desktop.TryRemove(number, out _), s_pause), TestContext.Current.CancellationToken);
        Assert.True(SpinWait.SpinUntil(() => desktop.Count == 2, s_patience));
        anna.Keep("Anna", [new(soon, "past")]);                               // back, and gone again between two looks
        Assert.True(SpinWait.SpinUntil(() => desktop.Count < 2, s_patience));
        await Task.Delay(s_pause * 5, TestContext.Current.CancellationToken);
        Assert.Equal(["Anna, Ben: for both"], desktop.Values);
        ben.Forget();
        await waiting.WaitAsync(s_patience, TestContext.Current.CancellationToken);
        Assert.Empty(desktop);
    }
}
