using System.Numerics;
using System.Text.RegularExpressions;

namespace Engine.Tests;

/// <summary>Scenes and templates as files: what they make, and what they are refused for.</summary>
public sealed class SceneFileTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly string m_folder = Directory.CreateTempSubdirectory().FullName;

    public SceneFileTests()
    {
        ComponentTypes.Register(typeof(SceneFileTests).Assembly);
        Directory.CreateDirectory(Path.Combine(m_folder, "scenes"));
        Directory.CreateDirectory(Path.Combine(m_folder, "templates"));
        Write("templates/lamp.xml", """
            <Object name="$name|lamp">
              <SceneProbe id="inner" m_speed="$speed|3"/>
              <SceneProbe m_other="$other|#inner" m_places="$places|0"/>
            </Object>
            """);
    }

    public void Dispose()
    {
        m_host.Dispose();
        Directory.Delete(m_folder, recursive: true);
    }

    [Fact]
    public void A_scene_is_wired_before_anything_in_it_wakes_up()
    {
        Write("scenes/street.xml", """
            <Scene>
              <Object name="first" position="1 2 3" scale="2">
                <SceneProbe m_other="#late" m_speed="1.5" m_places="4 5" onDone="#late.Hear(7)"><m_parts><ScenePart Size="9"/></m_parts></SceneProbe>
              </Object>
              <Object name="second"><SceneProbe id="late"/></Object>
              <Use template="lamp" name="left" speed="8" position="0 1 0"/>
              <Use template="lamp"/>
            </Scene>
            """);
        Scenes.Source = new SceneFolder(m_folder);

        Scene scene = Scenes.Load("street");

        SceneProbe first = scene.Roots[0].GetComponent<SceneProbe>()!, second = scene.Roots[1].GetComponent<SceneProbe>()!;
        Assert.Equal("second is active", first.SeenInAwake);
        Assert.Equal((1.5f, 9), (first.Speed, first.Parts[0].Size));
        Assert.Equal([4, 5], first.Places);
        Assert.Equal(new Vector3(3, 2, 3), first.Transform.TransformPoint(Vector3.UnitX));
        first.OnDone.Invoke();
        Assert.Equal(7, second.Heard);

        List<SceneProbe> lamp = [];
        scene.Roots[2].GetComponents(lamp);
        Assert.Equal(("left", 8, lamp[0]), (lamp[0].Name, lamp[0].Speed, lamp[1].Other));
        scene.Roots[3].GetComponents(lamp);
        Assert.Equal(("lamp", 3, lamp[0]), (lamp[0].Name, lamp[0].Speed, lamp[1].Other));
    }

    [Theory]
    [InlineData("<Objekt/>", "expected an Object")]
    [InlineData("<Object><Nobody/></Object>", "no component Nobody")]
    [InlineData("<Object><SceneProbe m_sped='1'/></Object>", "has no 'm_sped'")]
    [InlineData("<Object><SceneProbe m_speed='fast'/></Object>", "m_speed:")]
    [InlineData("<Object><SceneProbe m_other='#nowhere'/></Object>", "nothing with the id '#nowhere'")]
    [InlineData("<Object><SceneProbe id='a' onDone='#a.Shout'/></Object>", "no method Shout")]
    [InlineData("<Object layer='Sky'/>", "no layer 'Sky'")]
    [InlineData("<Object tag='Lost'/>", "no tag 'Lost'")]
    [InlineData("<Object colour='red'/>", "an Object has no 'colour'")]
    [InlineData("<Use template='lantern'/>", "no template 'lantern'")]
    [InlineData("<Use template='lamp' sped='1'/>", "no parameter 'sped'")]
    [InlineData("<Use template='lamp' other='#nowhere'/>", "nothing with the id '#nowhere'")]
    [InlineData("<Object>", "does not match")]
    [InlineData("<Object><SceneProbe id='a'/><SceneProbe id='a'/></Object>", "'a' stands in this file twice")]
    [InlineData("<Object><SceneProbe id='a' onDone='#a.Hear(loud)'/></Object>", "onDone:")]
    [InlineData("<Object><SceneProbe m_speed='NaN'/></Object>", "m_speed:")]
    [InlineData("<Object><SceneProbe><m_speed/></SceneProbe></Object>", "stands among the attributes")]
    [InlineData("<Object><SceneProbe strict='0'/></Object>", "strict: never 0")]
    [InlineData("<Object>lost</Object>", "'lost' stands outside")]
    public void A_mistake_is_told_with_file_and_line(string line, string expected)
    {
        Write("scenes/street.xml", $"<Scene>\n  <Object/>\n  {line}\n</Scene>");
        Write("scenes/yard.xml", "<Scene><Object/></Scene>");

        string mistake = Assert.Single(new SceneFolder(m_folder).FindMistakes());

        Assert.Matches($@"street\.xml\([34]\): .*{Regex.Escape(expected)}", mistake);
    }

    [Fact]
    public void A_template_that_holds_itself_is_refused()
    {
        Write("templates/lamp.xml", "<Object>\n  <Use template='post'/>\n</Object>");
        Write("templates/post.xml", "<Use template='lamp'/>");
        string[] mistakes = [.. new SceneFolder(m_folder).FindMistakes()];
        Assert.Equal(2, mistakes.Length);
        Assert.All(mistakes, mistake => Assert.Matches(@"\.xml\([12]\): the template '(lamp|post)' uses itself", mistake));
    }

    private void Write(string file, string text) => File.WriteAllText(Path.Combine(m_folder, file), text);
}

/// <summary>A component with one member of each kind that scene files can set.</summary>
public sealed class SceneProbe : Component
{
    private readonly float m_speed = 1;
    private readonly SceneProbe? m_other = null;
    private readonly int[] m_places = [];
    private readonly List<ScenePart> m_parts = [];

    public EngineEvent OnDone { get; } = new();

    public int Strict
    {
        get;
        set => field = value != 0 ? value : throw new InvalidOperationException("never 0");
    }

    public float Speed => m_speed;

    public SceneProbe? Other => m_other;

    public int[] Places => m_places;

    public List<ScenePart> Parts => m_parts;

    public int Heard { get; private set; }

    public string? SeenInAwake { get; private set; }

    public void Hear(int number) => Heard = number;

    /// <summary>Not meant by who writes a number behind the name.</summary>
    public void Hear() => Heard = -1;

    protected override void Awake() => SeenInAwake = m_other == null ? null : $"{m_other!.Name} is {(m_other.IsActiveAndEnabled ? "active" : "asleep")}";
}

public sealed class ScenePart
{
    public int Size { get; set; }
}
