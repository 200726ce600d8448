using Corvane.Race.Ai;
using Engine;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>How the nodes of behaviour trees choose among each other, with nodes that only write down what happens to them.</summary>
public class BehaviourTreeTests
{
    private const string Hold = "\"MinTime\": { \"Min\": 9, \"Max\": 9 }", Free = "\"MinTime\": { \"Min\": 0, \"Max\": 0 }";

    [Theory]
    [InlineData("PrioritySelector", "a! b", "b b b")]
    [InlineData("PrioritySelector", "a b", "a a a")]
    [InlineData("ActionSequence", "a b", "a a a")]
    [InlineData("ActionSequence", "a1 b c", "a b b")]
    [InlineData("ActionSequence", "a1 b! c1", "a c -")]
    public void A_composite_runs_its_children_in_turn(string composite, string children, string expected)
    {
        using var host = new GameHost();
        AIBehaviourTree tree = Load($$"""{ "typeOf": "Behaviour_{{composite}}", "BehaviourList": [{{string.Join(", ", children.Split(' ').Select(Child))}}] }""");
        var memory = new AIMemory();
        var ran = new List<string>();
        for (int i = 0; i < 3; i++)
        {
            NoteNode.Ran = "-";
            tree.Behaviour!.Update(memory, 0.1f);
            ran.Add(NoteNode.Ran);
            host.RunFrame(0.1);
        }
        Assert.Equal(expected, string.Join(' ', ran));
    }

    [Fact]
    public void Weights_decide_how_often_a_child_is_chosen()
    {
        using var host = new GameHost();
        AIBehaviourTree tree = Load($$"""
            { "typeOf": "Behaviour_WeightedSelector", "BehaviourList": [
              { "typeOf": "NoteNode", "Branch": "a", {{Free}} },
              { "typeOf": "NoteNode", "Branch": "b", {{Free}}, "Weighting": "GoodAtDashPadsTrait" },
              { "typeOf": "NoteNode", "Branch": "never", {{Free}}, "Weighting": "UseSlipstreamTrait" }] }
            """);
        var memory = new AIMemory();
        memory.SetInputField(AIMemoryTypes.GoodAtDashPadsTrait, 3);
        memory.SetInputField(AIMemoryTypes.UseSlipstreamTrait, 0);
        var ran = new Dictionary<string, int>();
        for (int i = 0; i < 2000; i++)
        {
            tree.Behaviour!.Update(memory, 0.1f);
            ran[NoteNode.Ran] = ran.GetValueOrDefault(NoteNode.Ran) + 1;
            host.RunFrame(0.1);
        }
        Assert.Equal(2, ran.Count);
        Assert.InRange(ran["b"], 1350, 1650);
    }

    [Fact]
    public void Drivers_who_share_a_tree_choose_for_themselves()
    {
        using var host = new GameHost();
        AIBehaviourTree tree = Load($$"""
            { "typeOf": "Behaviour_Logic", {{Hold}}, "Conditions": [{ "typeOf": "BehaviourCondition_HasWeapon" }],
              "OnTrue": { "typeOf": "NoteNode", "Branch": "armed", {{Free}} }, "OnFalse": { "typeOf": "NoteNode", "Branch": "empty", {{Hold}} } }
            """);
        (AIMemory armed, AIMemory empty) = (new AIMemory(), new AIMemory());
        armed.SetInputField(AIMemoryTypes.ItemHeld, (int)Glimlet.BoostSpeed);
        foreach ((AIMemory memory, string expected) in new[] { (armed, "armed"), (empty, "empty"), (armed, "armed"), (empty, "empty") })
        {
            tree.Behaviour!.Update(memory, 0.1f);
            Assert.Equal(expected, NoteNode.Ran);
            host.RunFrame(0.1);
        }
    }

    private static AIBehaviourTree Load(string root)
    {
        AIBehaviourTree tree = JSONSerializer.Decode<AIBehaviourTree>($$"""{ "Behaviour": {{root}} }""")!;
        tree.Load();
        return tree;
    }

    /// <summary>"a" runs on, "a1" ends at its second step, "a!" cannot be entered.</summary>
    private static string Child(string word) => $$"""
        { "typeOf": "NoteNode", "Branch": "{{word[0]}}", {{Hold}}, "CannotEnter": {{(word.EndsWith('!') ? "true" : "false")}}, "Steps": {{(word.EndsWith('1') ? 1 : 99)}} }
        """;
}

/// <summary>Notes that it ran.</summary>
public sealed class NoteNode : Behaviour_Base
{
    public bool CannotEnter;
    public int Steps = 99;

    private int m_steps;

    public static string Ran { get; set; } = "";

    public override bool CanEnter(AIMemory memory) => !CannotEnter;

    protected override void OnEnter(AIMemory memory)
    {
        base.OnEnter(memory);
        m_steps = 0;
    }

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        bool runsOn = m_steps++ < Steps;
        Ran = runsOn ? Branch! : Ran;
        return runsOn ? BehaviourStates.Running : BehaviourStates.Success;
    }
}
