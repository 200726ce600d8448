using System.Text.RegularExpressions;
using Corvane.Ui.Binding;
using Quillon;

namespace Corvane.Tests;

/// <summary>What views publish, and the controls of scene files that follow it.</summary>
public sealed class BindingTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly string m_folder = Directory.CreateTempSubdirectory().FullName;

    public BindingTests()
    {
        ComponentTypes.Register(typeof(ScoreView).Assembly);
        BindingUtils.Register();
        Directory.CreateDirectory(Path.Combine(m_folder, "scenes"));
        Directory.CreateDirectory(Path.Combine(m_folder, "templates"));
        Write("templates/line.xml", """<Object name="line"><CanvasGroup alpha="0"/><Text content="$text"/></Object>""");
    }

    public void Dispose()
    {
        m_host.Dispose();
        Directory.Delete(m_folder, recursive: true);
    }

    [Fact]
    public void Controls_follow_what_a_view_publishes_also_in_copies_of_it()
    {
        Write("scenes/page.xml", """
            <Scene>
              <Object name="page" rect="fill">
                <ScoreView id="view"/>
                <Use template="line" name="score" text="{#view.Score}"/>
                <Object name="medal" active="{#view.HasWon}" rect="fill"/>
                <Object name="consolation" active="{!#view.HasWon}" rect="fill"/>
                <Object name="rank" rect="fill"><Text content="{#view.Rank}"/></Object>
              </Object>
            </Scene>
            """);
        Scenes.Source = new SceneFolder(m_folder);
        SceneObject first = Scenes.Load("page").Roots[0], second = EngineObject.Instantiate(first, null);
        m_host.RunFrame(0.1);
        Assert.Equal("0 - consolation 1", Seen(first));

        ScoreView view = first.GetComponent<ScoreView>()!;
        (view.Score.Value, view.HasWon.Value, view.Rank) = (7, true, 3);
        m_host.RunFrame(0.1);

        Assert.Equal(("7 medal - 3", "0 - consolation 1"), (Seen(first), Seen(second)));
    }

    [Fact]
    public void Elements_follow_the_place_of_another_one_and_whether_it_is_shown()
    {
        Write("scenes/page.xml", """
            <Scene><Object rect="fill">
              <Object id="led" rect="centre 10x10"/>
              <Object rect="centre 10x10" anchoredPosition="{#led.AnchoredPosition}"/>
              <Object rect="centre 10x10" active="{!#led.ActiveSelf}"/>
            </Object></Scene>
            """);
        Scenes.Source = new SceneFolder(m_folder);
        Transform page = Scenes.Load("page").Roots[0].Transform;
        m_host.RunFrame(0.1);
        Assert.False(page.Children[2].SceneObject.ActiveSelf);
        ((RectTransform)page.Children[0]).AnchoredPosition = new Vector2(30, 40);
        page.Children[0].SceneObject.SetActive(false);
        m_host.RunFrame(0.1);
        Assert.Equal((new Vector2(30, 40), true), (((RectTransform)page.Children[1]).AnchoredPosition, page.Children[2].SceneObject.ActiveSelf));
    }

    [Fact]
    public void A_value_of_a_table_is_bound_by_its_key_also_in_copies()
    {
        Write("scenes/page.xml", """<Scene><Object rect="fill"><ScoreView id="view"/><Text content="{#view.Points[Tuesday]}"/></Object></Scene>""");
        Scenes.Source = new SceneFolder(m_folder);
        SceneObject first = Scenes.Load("page").Roots[0], second = EngineObject.Instantiate(first, null);
        m_host.RunFrame(0.1);
        Dictionary<DayOfWeek, Bindable<int>> points = first.GetComponent<ScoreView>()!.Points;
        (points[DayOfWeek.Monday].Value, points[DayOfWeek.Tuesday].Value) = (1, 2);
        Assert.Equal(("2", "0"), (first.GetComponent<Text>()!.Content, second.GetComponent<Text>()!.Content));
    }

    [Fact]
    public void A_binding_that_fails_does_not_hurt_whoever_changed_the_value()
    {
        Write("scenes/page.xml", """<Scene><Object><ScoreView id="view"/><ScoreView strict="{#view.Score}"/></Object></Scene>""");
        Scenes.Source = new SceneFolder(m_folder);
        Bindable<int> score = Scenes.Load("page").Roots[0].GetComponent<ScoreView>()!.Score;
        List<string> told = [];
        Log.Written += Hear;
        int heard = 0;
        score.AddListener(() => heard++);

        score.Value = -1;

        Log.Written -= Hear;
        Assert.Equal(1, heard);
        Assert.Contains(told, line => line.StartsWith("Error in binder", StringComparison.Ordinal));

        void Hear(LogLine line) => told.Add(line.Text);
    }

    [Fact]
    public void What_could_not_be_read_is_read_again_when_it_is_shown_anew_and_numbers_reach_wider_ones()
    {
        Write("scenes/page.xml", """<Scene><Object rect="fill"><ScoreView id="view"/><ScoreView total="{#view.Ready}"/></Object></Scene>""");
        Scenes.Source = new SceneFolder(m_folder);
        SceneObject page = Scenes.Load("page").Roots[0];
        List<ScoreView> views = [];
        page.GetComponents(views);
        m_host.RunFrame(0.1);
        views[0].Score.Value = 5;
        m_host.RunFrame(0.1);
        Assert.Equal(0, views[1].Total);
        page.SetActive(false);
        page.SetActive(true);
        m_host.RunFrame(0.1);
        Assert.Equal(5, views[1].Total);
    }

    [Fact]
    public void A_method_is_called_with_each_value_and_its_own_defaults()
    {
        ScoreView view = new SceneObject("view").AddComponent<ScoreView>();
        new BindTarget(view, nameof(ScoreView.Tell)).SetValue(3);
        Assert.Equal("3 points", view.Told);
    }

    [Theory]
    [InlineData("<Text content='{#view.Scor}'/>", "ScoreView has no bindable 'Scor'")]
    [InlineData("<Text content='{view.Score}'/>", "should be {#id.Member}")]
    [InlineData("<Text content='{#nobody.Score}'/>", "nothing with the id 'nobody'")]
    [InlineData("<CanvasGroup interactable='{#view.Score}'/>", "interactable: Score is a Int32, not a Boolean")]
    [InlineData("<Text content='{#view.Points[Someday]}'/>", "'Someday' was not found")]
    [InlineData("<Text content='{#view.Points}'/>", "is a table and needs a key")]
    [InlineData("<Text content='{#view.Rank[Monday]}'/>", "has no bindable 'Rank[Monday]'")]
    [InlineData("<Text content='{!#view.Score}'/>", "Score is a Int32, which has no opposite")]
    [InlineData("<Object active='{#view.Score}'/>", "active: Score is a Int32, not a Boolean")]
    public void A_wrong_binding_is_refused_with_file_and_line(string line, string expected)
    {
        Write("scenes/page.xml", $"<Scene>\n  <Object rect='fill'><ScoreView id='view'/>\n  {line}\n</Object></Scene>");

        string mistake = Assert.Single(new SceneFolder(m_folder).FindMistakes());

        Assert.Matches($@"page\.xml\(3\): .*{Regex.Escape(expected)}", mistake);
    }

    [Fact]
    public void A_bindable_tells_its_first_value_and_then_only_changes_and_can_follow_another_one()
    {
        var own = new Bindable<int>();
        var other = new Bindable<int>(5);
        int heard = 0;
        own.AddListener(() => heard++);
        own.RemoveListener(() => heard = 100);
        own.Value = 0;
        own.Value = 0;
        Assert.Equal(1, heard);

        own.BindTo(other);
        own.Value = 9;
        other.Value = 6;
        Assert.Equal((3, 6), (heard, own.Value));
        own.Unbind();
        other.Value = 7;
        Assert.Equal((4, 0), (heard, own.Value));
    }

    private static string Seen(SceneObject page) => string.Join(' ', page.Transform.Children.Select(child =>
        child.SceneObject.GetComponent<Text>()?.Content ?? (child.SceneObject.ActiveSelf ? child.Name : "-")));

    private void Write(string file, string text) => File.WriteAllText(Path.Combine(m_folder, file), text);
}

/// <summary>Publishes one value of each kind that can be bound.</summary>
public sealed class ScoreView : Component
{
    public Bindable<int> Score { get; } = new();

    public Bindable<bool> HasWon { get; } = new();

    public Bindable<DayOfWeek> Day { get; } = new();

    /// <summary>Nobody has said anything.</summary>
    public Bindable<string?> Comment { get; } = new();

    public Dictionary<DayOfWeek, Bindable<int>> Points { get; } = new() { [DayOfWeek.Monday] = new(), [DayOfWeek.Tuesday] = new() };

    public int Rank { get; set; } = 1;

    public double Total { get; set; }

    public int Ready => Score > 0 ? Score : throw new InvalidOperationException("there is no score yet");

    public string Told { get; set; } = "";

    public void Tell(int score, string unit = "points") => Told = $"{score} {unit}";

    public int Strict
    {
        get;
        set => field = value >= 0 ? value : throw new InvalidOperationException("never less than nothing");
    }
}
