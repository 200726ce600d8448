using System.Collections;
using System.Globalization;
using Corvane.Data.Progress;
using Corvane.Race.Ai;
using Corvane.Race.Simulation;

namespace Corvane.Screens.Tutorial;

/// <summary>Gives a racer another manner: the command names the file of its tree, a comma and its place among the racers.</summary>
public sealed class OverrideAIBehaviour(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter()
    {
        string[] parts = Instruction.SceneElementName.Split(',');
        ControllerAI? driver = parts.Length == 2 && int.TryParse(parts[1], CultureInfo.InvariantCulture, out int index)
            ? RaceCharactersManager.Instance?.Characters.ElementAtOrDefault(index).OrNull()?.GetComponentInChildren<ControllerAI>()
            : null;
        if (driver == null)
        {
            Processor.ShowErrorPopup($"'{Instruction.SceneElementName}' is no tree and racer");
            return null;
        }
        return Load(parts[0], driver);
    }

    private static IEnumerator Load(string file, ControllerAI driver)
    {
        Routine? loading = RoutineUtils.RunRoutine(ImportAITree.Instance!.ImportJsonTree(file, tree =>
        {
            ImportAITree.LoadTree(tree);
            if (tree?.Behaviour is { } root && driver != null)
            {
                driver.OverrideAIBehaviour(root);
            }
        }));
        while (loading is { IsDone: false })
        {
            yield return null;
        }
    }
}
