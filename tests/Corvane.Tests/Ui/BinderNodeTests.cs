using System.Globalization;
using Corvane.Ui.Binding;
using Quillon;

namespace Corvane.Tests;

/// <summary>Values that scene files choose, compare, calculate and write between a view and its controls.</summary>
public sealed class BinderNodeTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly string m_folder = Directory.CreateTempSubdirectory().FullName;

    public BinderNodeTests()
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        ComponentTypes.Register(typeof(BinderNode).Assembly);
        ComponentTypes.Register(typeof(ScoreView).Assembly);
        BindingUtils.Register();
        Directory.CreateDirectory(Path.Combine(m_folder, "scenes"));
        Directory.CreateDirectory(Path.Combine(m_folder, "templates"));
    }

    public void Dispose()
    {
        m_host.Dispose();
        Directory.Delete(m_folder, recursive: true);
    }

    [Theory]
    [InlineData("<MathAdd id='n' first='{#view.Score}' second='{#view.Score}'/>", "14")]
    [InlineData("<MathDivide id='n' first='{#view.Score}' second='{#two.Output}'/>", "3.5")]
    [InlineData("<LogicalGreaterThan id='n' first='{#view.Score}' second='{#two.Output}'/>", "True")]
    [InlineData("<Equality id='n' first='{#view.Score}' second='{#long.Output}'/>", "False")]
    [InlineData("<IsStringNullOrEmpty id='n' input='{#view.Comment}'/>", "True")]
    [InlineData("<EnumIntEquality id='n' first='{#view.Day}' second='{#two.Output}'/>", "True")]
    [InlineData("<ConditionalString id='n' input='{#view.HasWon}' ifTrue='{#view.Score}' ifFalse='{#view.Day}'/>", "Tuesday")]
    [InlineData("<NumberPercentFormatter id='n' number='{#half.Output}' m_multiplyBy100='true' m_prefix='true'/>", "+50%")]
    [InlineData("<NumberDeltaFormatter id='n' number='{#half.Output}'/>", "+ 0.5")]
    [InlineData("<NumberCutOffFormatter id='n' input='{#view.Score}' m_cutOff='5'/>", "5+")]
    [InlineData("<StringFormatter id='n' string='{#words.Output}' arg1='{#view.Score}' arg2='{#half.Output}'/>", "Now 7 of 0.50")]
    [InlineData("<ConstantString id='metres' value='{0} m'/><StringFormatter id='n' string='{#metres.Output}' arg1='{#view.Score}'/>", "7 m")]
    [InlineData("<LogicalSwitchInt id='n' input='{#view.Score}' first='{#two.Output}' second='{#view.Score}' m_matchFirst='10' m_matchSecond='20'/>", "20")]
    [InlineData("<LogicalInSet id='n' item='{#view.Score}' setItem1='{#two.Output}'/>", "False")]
    [InlineData("<LogicalAndMultiple id='n' first='{#view.HasWon}'/>", "False")]
    [InlineData("<LogicalAndMultiple id='n'/>", "True")]
    [InlineData("<NumberConditionalColour id='n' inputOne='{#two.Output}' inputTwo='{#view.Score}' ifLessThan='{#red.Output}'/>", "Colour { R = 1, G = 0, B = 0, A = 1 }")]
    public void Nodes_calculate_with_what_views_publish(string node, string expected) =>
        Assert.Equal(expected, Load(node).GetComponentInChildren<Text>()!.Content);

    [Fact]
    public void A_change_runs_through_all_nodes_at_once_and_a_binder_switches_them_together()
    {
        SceneObject page = Load("""
            <AdvancedBinder id="all"/>
            <MathAdd id="sum" first="{#view.Score}" second="{#two.Output}"/>
            <LogicalGreaterThan id="much" first="{#sum.Output}" second="{#limit.Output}"/><ConstantInt id="limit" value="10"/>
            <ConditionalString id="n" input="{#much.Output}" ifTrue="{#words.Output}" ifFalse="{#sum.Output}"/>
            """);
        ScoreView view = page.GetComponent<ScoreView>()!;
        Text text = page.GetComponentInChildren<Text>()!;
        Assert.Equal("9", text.Content);

        view.Score.Value = 9;
        Assert.Equal("Now {0} of {1:F2}", text.Content);

        AdvancedBinder binder = page.GetComponent<AdvancedBinder>()!;
        binder.Enabled = false;
        view.Score.Value = 1;
        Assert.Equal("Now {0} of {1:F2}", text.Content);
        binder.Enabled = true;
        Assert.Equal("3", text.Content);
    }

    [Theory]
    [InlineData("<MathAdd id='n' first='{#view.HasWon}'/>", "HasWon is a Boolean, which does not fit here")]
    [InlineData("<MathAdd id='n' first='{#view.Rank}'/>", "Rank is no bindable")]
    [InlineData("<LogicalNot id='n' input='{!#view.HasWon}'/>", "only controls take the opposite")]
    public void Wrong_inputs_are_refused(string node, string expected)
    {
        Write(node);
        Assert.Contains(expected, Assert.Single(new SceneFolder(m_folder).FindMistakes()), StringComparison.Ordinal);
    }

    private SceneObject Load(string nodes)
    {
        Write(nodes);
        Scenes.Source = new SceneFolder(m_folder);
        SceneObject page = Scenes.Load("page").Roots[0];
        ScoreView view = page.GetComponent<ScoreView>()!;
        view.Score.Value = 7;
        view.Day.Value = DayOfWeek.Tuesday;
        m_host.RunFrame(0.1);
        return page;
    }

    private void Write(string nodes) => File.WriteAllText(Path.Combine(m_folder, "scenes", "page.xml"), $$"""
        <Scene><Object rect="fill"><ScoreView id="view"/>
          <ConstantInt id="two" value="2"/><ConstantLong id="long" value="7"/><ConstantFloat id="half" value="0.5"/><ConstantColour id="red" value="#FF0000"/>
          <ConstantString id="words" value="Now {0} of {1:F2}"/>
          {{nodes}}
          <Object rect="fill"><Text content="{#n.Output}"/></Object>
        </Object></Scene>
        """);
}
