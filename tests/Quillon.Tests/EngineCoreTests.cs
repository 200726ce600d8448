/*
 * Checks error reports, stacked settings, switchable log messages and canvas scaling. The
 * constructor resets the registered systems before it adds the core component, then hangs handlers
 * on it that write each report into one list, so the tests can compare texts and order together.
 * Dispose turns the static log back on for the tests that follow.
 */
using System.Numerics;

namespace Quillon.Tests;

/// <summary>What crash reports are made of, the settings of services, and what the game knows of its device.</summary>
public sealed class EngineCoreTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly Heard m_heard = new();
    private readonly List<string> m_reports = [];
    private readonly QXEngineCore m_core;

    public EngineCoreTests()
    {
        ProcessManager.ForceReset();
        m_core = new SceneObject("core").AddComponent<QXEngineCore>();
        // An error without a stack trace would end in " from nowhere", so the expected texts also
        // prove that a trace came along.
        m_core.AddLogErrorHandler((message, stackTrace) => m_reports.Add($"error {message}{(stackTrace.Length > 0 ? "" : " from nowhere")}"));
        m_core.AddLogExceptionHandler((message, stackTrace) => m_reports.Add($"exception {message}"));
        m_core.AddBreadcrumbHandler(message => m_reports.Add($"step {message}"));
    }

    public void Dispose()
    {
        Log.Enabled = true;
        m_heard.Dispose();
        m_host.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Every_error_is_reported_once_also_while_the_log_is_off(bool enabled)
    {
        Log.Enabled = enabled;
        var thread = new Thread(() => QXOutput.LogError("far"));
        thread.Start();
        // Waiting for the thread puts "far" ahead of the lines logged here.
        thread.Join();
        // The builder reports its text as one error when it is disposed; an empty one reports
        // nothing.
        using (ScopedStringBuilder lines = QXOutput.GetErrorScopedStringBuilder())
        {
            lines.Append("one");
            lines.Append(" two");
        }
        QXOutput.GetErrorScopedStringBuilder().Dispose();
        QXOutput.LogWarning("no error");
        Assert.Equal(["error far", "error one two"], m_reports);
    }

    [Fact]
    public void Known_bugs_are_reported_with_what_others_know()
    {
        BugInfo bug = new("B12", "Lost kart"), other = new("B13", "Late kart");
        // The functions are kept in variables because removal has to be given the same delegate
        // that was added.
        Func<string> lap = () => "lap 3", place = () => "place 2";
        QXOutput.AddBugInfoProvider(lap);
        QXOutput.AddBugInfoProvider(bug, place);
        // Bugs are matched by their id: under another name B12 still gets "place 2", while B13
        // gets just what was added for all bugs.
        QXOutput.LogBugInfo(new BugInfo("B12", "another name"), "late");
        // A blank message is left out of the report.
        QXOutput.LogBugInfo(other, " ");
        Assert.True(QXOutput.RemoveBugInfoProvider(lap) && QXOutput.RemoveBugInfoProvider(bug, place) && !QXOutput.RemoveBugInfoProvider(bug, place));
        QXOutput.LogBugInfo(bug);
        Assert.Equal(
            [
                "error Bug Info: B12 - another name - Message: late - Quitting: False - Extra Info: lap 3 - place 2",
                "error Bug Info: B13 - Late kart - Quitting: False - Extra Info: lap 3",
                "error Bug Info: B12 - Lost kart - Quitting: False",
            ], m_reports);
    }

    [Fact]
    public void Settings_are_one_for_all_until_others_are_put_on_top()
    {
        QXEngineCoreConfigurationAsset usual = SystemConfiguration.GetConfig<QXEngineCoreConfigurationAsset>(), tried = new();
        Assert.Same(usual, SystemConfiguration.GetConfig<QXEngineCoreConfigurationAsset>());
        StackableDataHandle layer = SystemConfiguration.AddConfig(tried);
        Assert.Same(tried, SystemConfiguration.GetConfig<QXEngineCoreConfigurationAsset>());
        // The handle from AddConfig names the layer to take off, and the settings beneath show
        // again.
        ProcessManager.GetSystem<SystemConfiguration>()!.StackableData.RemoveOverrides(layer);
        Assert.Same(usual, SystemConfiguration.GetConfig<QXEngineCoreConfigurationAsset>());
        // Path.Combine would drop the root before a path that starts with a slash; GetFullPath
        // keeps it.
        Assert.Equal("/root/a/b.txt", SystemConfigurationAsset.GetFullPath("/a/b.txt", "/root"));
    }

    [Fact]
    public void A_category_of_messages_stays_as_it_was_switched()
    {
        string before = Paths.Writable;
        // The switch is saved in preferences.json, so the writable folder is moved to keep the
        // test out of the real one.
        Paths.Writable = Directory.CreateTempSubdirectory().FullName;
        ConditionalOutput.Initialise();
        ConditionalOutput.ConditionalLog(new Chatter(), "on");
        ConditionalOutput.ToggleLog<Chatter>();
        ConditionalOutput.ConditionalLog(new Chatter(), "off");
        // The default of 1 would come back if nothing had been stored, so 0 proves that the switch
        // was saved under the type's full name.
        Assert.Equal((0, true), (Preferences.GetInt(typeof(Chatter).FullName!, 1), File.Exists(Path.Combine(Paths.Writable, "preferences.json"))));
        ConditionalOutput.ToggleLog<Chatter>();
        // The category is on again, but the false condition holds this message back.
        ConditionalOutput.ConditionalLog(new Chatter(), false, "unasked");
        Assert.Equal(["Chatter - on"], m_heard.Lines);
        Directory.Delete(Paths.Writable, recursive: true);
        Paths.Writable = before;
    }

    /// <summary>
    /// The screen is as wide as the reference and 2400 / 1920 = 1.25 times as high. Fitting the
    /// width gives 1, fitting the height 1 / 1.25 = 0.8, and a match of -1 counts as 0.
    /// </summary>
    [Theory]
    [InlineData(ScreenMatchMode.Expand, 0, 1)]
    [InlineData(ScreenMatchMode.Shrink, 0, 0.8f)]
    [InlineData(ScreenMatchMode.MatchWidthOrHeight, -1, 1)]
    [InlineData(ScreenMatchMode.MatchWidthOrHeight, 1, 0.8f)]
    [InlineData(ScreenMatchMode.MatchWidthOrHeight, 0.5f, 0.9034f)]
    public void Interfaces_fit_pictures_of_other_shapes(ScreenMatchMode mode, float match, float expected)
    {
        (int width, int height) = (Screen.Width, Screen.Height);
        Canvas canvas = new SceneObject("canvas").AddComponent<RectTransform>().SceneObject.AddComponent<Canvas>();
        (canvas.ReferenceSize, canvas.ScreenMatchMode, canvas.MatchWidthOrHeight) = (new Vector2(1080, 1920), mode, match);
        Screen.SetSize(1080, 2400);
        Canvas.FitAll();
        // The size goes back before the assertion, so a failure doesn't leave an odd screen to
        // other tests.
        Screen.SetSize(width, height);
        Assert.Equal(expected, canvas.GetInvertedScaleFactor(), 3);
    }

    private sealed class Chatter : IConditionalLogger;
}
