using System.Reflection;
using Corvane.Screens.Developer;
using Quillon;

namespace Corvane.Tests;

/// <summary>What developers see of the log.</summary>
public sealed class LogConsoleTests : IDisposable
{
    private const int Errors = 2;

    private readonly InputRig m_game = new(menus: true);

    private static QXLogConsole Console => Scenes.FindComponent<QXLogConsole>()!;

    private static List<string> Rows
    {
        get
        {
            List<ViewLogRow> rows = [];
            Scenes.FindComponents(includeInactive: false, rows);
            return [.. rows.Select(row => row.Message.Value)];
        }
    }

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void What_was_cleared_away_or_is_not_taken_stays_away()
    {
        Write("before");
        QXLogConsole.ConsoleToggle();
        m_game.Frames(60);
        Assert.Equal(["before"], Rows);
        Console.Action_ClearType(Errors);
        Write("after");
        Assert.Equal(["after"], Rows);

        Console.Action_Take(Errors);
        Write("not applied yet");
        Assert.Equal(["after", "not applied yet"], Rows);
        Console.Action_ApplyFilter();
        Write("not taken");
        Assert.Empty(Rows);
        Console.Action_Take(Errors);
        Console.Action_ApplyFilter();
        Write("taken again");
        Assert.Equal(["taken again"], Rows);
        Console.Action_Clear();
        m_game.Frames(2);
        Assert.Empty(Rows);
        QXLogConsole.ConsoleToggle();
        m_game.Frames(60);
        Assert.False(QXLogConsole.IsConsoleVisible);
    }

    [Fact]
    public void What_is_ignored_stays_as_one_pale_row_that_counts_on()
    {
        Write("again and again");
        QXLogConsole.ConsoleToggle();
        m_game.Frames(60);
        ViewLogRow row = Scenes.FindComponent<ViewLogRow>()!;
        float alpha = row.TextColour.Value.A;
        row.Action_Choose();
        Console.Action_Ignore();
        Write("again and again");
        Assert.Equal(["again and again"], Rows);
        row = Scenes.FindComponent<ViewLogRow>()!;
        Assert.Equal("Ignored\n2", row.Count.Value);
        Assert.InRange(row.TextColour.Value.A, 0.1f, alpha / 2);
    }

    [Fact]
    public void The_console_opens_at_the_newest_page_and_leads_to_each_other_one()
    {
        for (int line = 1; line <= 1150; line++)
        {
            QXOutput.LogWarning($"{line}");
        }
        m_game.Frames(3);
        QXLogConsole.ConsoleToggle();
        m_game.Frames(60);
        Assert.Equal((true, "11 12"), (Rows.Contains("1150"), Pages()));
        Console.Action_PagesBefore();
        m_game.Frames(2);
        Assert.Equal((true, "1 2 3 4 5 6 7 8 9 10"), (Rows.Contains("901"), Pages()));
        Console.Action_ShowPage(1);
        m_game.Frames(2);
        Assert.Contains("101", Rows);
        Console.Action_LastPage();
        m_game.Frames(2);
        Assert.Contains("1101", Rows);

        static string Pages()
        {
            List<LogPage> pages = [];
            Scenes.FindComponents(includeInactive: true, pages);
            return string.Join(' ', pages.Where(page => page.IsThere).Select(page => page.Label.Value));
        }
    }

    [Fact]
    public void Plain_messages_are_kept_for_developers_alone_and_a_long_one_is_scrolled_through()
    {
        Log.Message("of a player");
        ProcessManager.GetSystem<QXLogHandler>()!.KeepsAllTypes = true;
        Log.Message(string.Join('\n', Enumerable.Range(1, 100)));
        QXLogConsole.ConsoleToggle();
        m_game.Frames(60);
        Assert.Equal(["1"], Rows);

        ViewLogRow row = Scenes.FindComponent<ViewLogRow>()!;
        row.Action_Choose();
        m_game.Frames(2);
        List<ScrollRect> views = [];
        Scenes.FindComponents(includeInactive: false, views);
        ScrollRect details = views.Single(view => view.Content.GetComponent<Text>()?.Content == Console.Details.Value);
        DeviceInput.Key(KeyCode.PageDown, true);
        m_game.Frames(2);
        DeviceInput.Key(KeyCode.PageDown, false);
        m_game.Frames(30);
        Assert.InRange(details.NormalizedPosition.Y, 0.5f, 0.95f);
        row.Action_Choose();
        Assert.Equal(1, details.NormalizedPosition.Y, 0.001f);
    }

    [Fact]
    public void Important_lines_open_the_console_and_are_told_one_after_the_other()
    {
        QXLogConsoleDataAsset asset = Engine.Resources.Load<QXLogConsoleDataAsset>("log_console")!;
        Set(SupportedLogTypes.Error, true);
        int opened = 0;
        void Count() => opened++;
        QXLogConsole.OnConsoleOpen += Count;
        try
        {
            Scenes.Load("s_developer", LoadMode.Additive);
            m_game.Frames(2);
            Write("one");
            Write("two");
            m_game.Frames(60);
            Assert.Equal(1, opened);
            Assert.Contains("one", Console.Details.Value, StringComparison.Ordinal);
            Console.Action_Next();
            Assert.Contains("two", Console.Details.Value, StringComparison.Ordinal);
            Assert.False(Console.HasNext);

            Console.Action_Ignore();
            QXLogConsole.ConsoleToggle();
            m_game.Frames(60);
            Write("two");
            m_game.Frames(60);
            Assert.False(QXLogConsole.IsConsoleVisible);
        }
        finally
        {
            QXLogConsole.OnConsoleOpen -= Count;
            Set(SupportedLogTypes.None, false);
        }

        void Set(SupportedLogTypes types, bool inFull)
        {
            foreach ((string field, object value) in new (string, object)[] { ("m_importantLogTypesToDisplay", types), ("m_showDetailedViewOnImportantLogType", inFull) })
            {
                typeof(QXLogConsoleDataAsset).GetField(field, BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(asset, value);
            }
        }
    }

    private void Write(string text)
    {
        QXOutput.LogError(text);
        m_game.Frames(3);
    }
}
