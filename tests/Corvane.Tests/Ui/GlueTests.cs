using Corvane.Input.Mapping;
using Corvane.Ui.Binding;
using Quillon;

namespace Corvane.Tests;

/// <summary>Graphs that lead values from views to controls as a document says.</summary>
public sealed class GlueTests : IDisposable
{
    private static readonly Guid s_view = Guid.NewGuid();

    private readonly GameHost m_host = new();
    private readonly ScoreView m_view = new SceneObject("view").AddComponent<ScoreView>();
    private readonly List<string> m_errors = [];

    public void Dispose() => m_host.Dispose();

    [Theory]
    [InlineData("GlueNodeAnd", "false true", false)]
    [InlineData("GlueNodeAnd", "", true)]
    [InlineData("GlueNodeNand", "true true", false)]
    [InlineData("GlueNodeOr", "false true", true)]
    [InlineData("GlueNodeNor", "", true)]
    [InlineData("GlueNodeXor", "true true true", false)]
    [InlineData("GlueNodeXor", "true false", true)]
    [InlineData("GlueNodeInverse", "true", false)]
    public void Gates_decide_by_all_their_flags(string gate, string flags, bool expected)
    {
        JSONGlue document = Document(Element("gate", gate));
        string[] inputs = flags.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i < inputs.Length; i++)
        {
            document.Sources.Add(Element($"flag {i}", "GlueSourceBool", $$"""{"Bool": {{inputs[i]}}}"""));
            document.Connections.Add(new JSONGlueConnection { Source = $"flag {i}", Target = "gate" });
        }

        GlueRuntime runtime = Build(document);
        var result = (IGlueSource<bool>)runtime.Nodes[0];
        runtime.Nodes[0].Refresh();

        Assert.Equal(expected, result.GetValue());
        Assert.Empty(m_errors);
    }

    [Fact]
    public void A_change_reaches_the_control_only_while_the_graph_is_on()
    {
        JSONGlue document = Document(Element("much", "GlueNodeGreaterThan`1", types: "int"), Element("words", "GlueNodeIf`1", types: "string"));
        document.Sources.AddRange([
            Element("score", "GlueSourceObservable`1", Names("Score"), "int"), Element("limit", "GlueSourceInt", """{"Int": 5}"""),
            Element("yes", "GlueSourceString", """{"String": "much"}"""), Element("no", "GlueSourceString", """{"String": "little"}"""),
        ]);
        document.Targets.Add(Element("label", "GlueTargetObject`1", $$"""{"ObjectGuid": "{{s_view}}", "MemberName": "Told"}""", "string"));
        document.Connections.AddRange([
            Connect("score", "much", 0), Connect("limit", "much", 1), Connect("much", "words", 0), Connect("yes", "words", 1), Connect("no", "words", 2), Connect("words", "label", 0),
        ]);
        GlueRuntime runtime = Build(document);

        runtime.Enable();
        Assert.Equal("little", m_view.Told);
        m_view.Score.Value = 9;
        Assert.Equal("much", m_view.Told);
        Assert.Contains(("much", "True"), GlueDebug.GetValues(runtime));

        runtime.Disable();
        m_view.Score.Value = 1;
        Assert.Equal("much", m_view.Told);
        runtime.Enable();
        Assert.Equal("little", m_view.Told);
        Assert.Empty(m_errors);
    }

    [Theory]
    [InlineData("GlueNodeAdd`1", "", "no generic arguments have been provided")]
    [InlineData("GlueNodeAdd`1", "System.IO.File", "one or more generic arguments are null")]
    [InlineData("GlueSourceInt", "", "no class with that name is registered")]
    [InlineData("File", "", "no class with that name is registered")]
    public void Documents_name_only_what_is_meant_for_them(string element, string type, string expected)
    {
        Build(Document(Element("one", element, types: type.Length > 0 ? [type] : [])));

        Assert.Contains(expected, Assert.Single(m_errors), StringComparison.Ordinal);
    }

    [Fact]
    public void A_value_of_the_wrong_type_is_told_and_replaced()
    {
        JSONGlue document = Document(Element("opposite", "GlueNodeInverse"));
        document.Connections.Add(Connect("anything", "opposite", 0));

        var opposite = (IGlueSource<bool>)Build(document).Nodes[0];

        Assert.StartsWith("Unable to cast source", Assert.Single(m_errors), StringComparison.Ordinal);
        Assert.True(opposite.GetValue());
    }

    [Fact]
    public void One_impossible_target_keeps_no_other_from_its_value()
    {
        JSONGlue document = Document();
        document.Sources.AddRange([Element("rare", "GlueSourceEnum", """{"Type": "Rarities", "Enum": "Rare"}"""), Element("words", "GlueSourceString", """{"String": "told"}""")]);
        document.Targets.AddRange([
            Element("refusing", "GlueTargetObject`1", $$"""{"ObjectGuid": "{{s_view}}", "MemberName": "Strict"}""", "int"),
            Element("label", "GlueTargetObject`1", $$"""{"ObjectGuid": "{{s_view}}", "MemberName": "Told"}""", "string"),
        ]);
        document.Sources.Add(Element("below", "GlueSourceInt", """{"Int": -1}"""));
        document.Connections.AddRange([Connect("below", "refusing", 0), Connect("words", "label", 0)]);
        Build(document).Enable();
        Assert.Equal("told", m_view.Told);
        Assert.Empty(m_errors);
    }

    [Fact]
    public void What_the_game_tells_everybody_can_be_held_against_a_value_of_any_kind()
    {
        ComponentTypes.Register(typeof(ControlMapping).Assembly);
        JSONGlue document = Document(Element("now", "GlueNodeToObject`1", types: "InputType"), Element("wanted", "GlueNodeToObject`1", types: "Enum"), Element("same", "GlueNodeEqual`1", types: "object"));
        document.Sources.AddRange([
            Element("kind", "GlueSourceStaticObservable`1", """{"Type": "ControlMapping", "FieldName": "InputKind"}""", "InputType"), Element("mouse", "GlueSourceEnum", """{"Type": "InputType", "Enum": "Mouse"}"""),
        ]);
        document.Connections.AddRange([Connect("kind", "now", 0), Connect("mouse", "wanted", 0), Connect("now", "same", 0), Connect("wanted", "same", 1)]);
        GlueRuntime runtime = Build(document);
        ControlMapping.InputKind.Assign(InputType.Keyboard);
        runtime.Enable();
        Assert.Contains(("same", "False"), GlueDebug.GetValues(runtime));
        ControlMapping.InputKind.Assign(InputType.Mouse);
        Assert.Contains(("same", "True"), GlueDebug.GetValues(runtime));
        Assert.Empty(m_errors);
        runtime.Disable();
    }

    [Theory]
    [InlineData("Vector3", "GlueSourceVector3", """{"Vector3": {"X": 1, "Y": 2, "Z": 3}}""", "<1, 2, 3>")]
    [InlineData("Vector4", "GlueSourceVector4", """{"Vector4": {"X": 1, "W": 4}}""", "<1, 0, 0, 4>")]
    [InlineData("Rect", "GlueSourceRect", """{"Rect": {"X": 1, "Y": 2, "Width": 4, "Height": 3}}""", "X = 1, Y = 2, Width = 4, Height = 3")]
    [InlineData("Rect", "GlueSourceAuto`1", """{"Value": {"Width": 4, "Height": 3}}""", "X = 0, Y = 0, Width = 4, Height = 3")]
    [InlineData("AnimationCurve", "GlueSourceAnimationCurve", """{"AnimationCurve": [{"X": 0, "Y": 0}, {"X": 2, "Y": 1}]}""", "until 2")]
    [InlineData("AnimationClip", "GlueSourceAnimationClip", """{"ObjectGuid": "CLIP"}""", "wave")]
    [InlineData("EngineObject", "GlueSourceObject", """{"ObjectGuid": "CLIP"}""", "wave")]
    public void Values_of_the_engine_reach_a_member_of_their_type(string type, string source, string arguments, string expected)
    {
        var clip = Guid.NewGuid();
        ValueTaker taker = new SceneObject().AddComponent<ValueTaker>();
        var runtime = new GlueRuntime(new Dictionary<Guid, EngineObject> { [s_view] = taker, [clip] = new AnimationClip { Name = "wave" } });
        GlueClassFactory.Construct(runtime, new JSONGlue
        {
            Sources = [Element("value", source, arguments.Replace("CLIP", $"{clip}", StringComparison.Ordinal), source.Contains('`') ? [type] : [])],
            Targets = [Element("member", "GlueTargetObject`1", $$"""{"ObjectGuid": "{{s_view}}", "MemberName": "Take{{type}}"}""", type)],
            Connections = [Connect("value", "member", 0)],
        }, m_errors);
        runtime.Enable();
        Assert.Empty(m_errors);
        Assert.Contains(expected, taker.Taken, StringComparison.Ordinal);
    }

    private static JSONGlue Document(params JSONGlueElement[] nodes) => new()
    {
        Sources = [Element("anything", "GlueSourceFloat", """{"Float": 1}""")],
        Nodes = [.. nodes],
        Targets = [Element("somewhere", "GlueTargetObject`1", $$"""{"ObjectGuid": "{{s_view}}", "MemberName": "Rank"}""", "int")],
    };

    private static JSONGlueElement Element(string name, string type, string arguments = "", params string[] types) => new() { Guid = name, Class = type, CtorArgs = arguments, GenericArguments = types };

    private static JSONGlueConnection Connect(string source, string target, int index) => new() { Source = source, Target = target, SourceIndex = index };

    private static string Names(string member) => $$"""{"ObjectGuid": "{{s_view}}", "FieldName": "{{member}}"}""";

    private GlueRuntime Build(JSONGlue document)
    {
        var runtime = new GlueRuntime(new Dictionary<Guid, EngineObject> { [s_view] = m_view });
        GlueClassFactory.Construct(runtime, document, m_errors);
        return runtime;
    }
}

/// <summary>Writes down what a graph hands it.</summary>
public sealed class ValueTaker : Component
{
    public string Taken { get; private set; } = "";

    public void TakeVector3(Vector3 value) => Taken = $"{value}";

    public void TakeVector4(Vector4 value) => Taken = $"{value}";

    public void TakeRect(Rect value) => Taken = $"{value}";

    public void TakeAnimationCurve(AnimationCurve value) => Taken = $"until {value.LastTime}";

    public void TakeAnimationClip(AnimationClip value) => Taken = value.Name;

    public void TakeEngineObject(EngineObject value) => Taken = value.Name;
}
