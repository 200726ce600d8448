/*
 * Takes the root of an imported JSON tree as its one child. The import runs as a routine and fills
 * BehaviourList in its callback; if the tree has no root, the list stays as it was. Entry passes
 * the rubberband settings on before the base entry.
 */
namespace Corvane.Race.Ai;

/// <summary>Runs the tree of another file.</summary>
public sealed class Behaviour_NestedTree : Behaviour_Base
{
    public string? JSONFile;
    public List<RubberbandCascade> Rubberbands = [];
    public RubberbandTargetType? RubberbandTargetType;
    public float? RubberbandOffsetDistance;

    protected override void OnLoad() => RoutineUtils.RunRoutine(ImportAITree.Instance!.ImportJsonTree(JSONFile!, tree =>
    {
        ImportAITree.LoadTree(tree);
        if (tree?.Behaviour is { } root)
        {
            BehaviourList = [root];
        }
    }));

    protected override void OnEnter(AIMemory memory)
    {
        Behaviour_Character.KeepRubberbanding(memory, Rubberbands, RubberbandTargetType, RubberbandOffsetDistance);
        base.OnEnter(memory);
    }
}
