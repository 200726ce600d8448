using System.Text.RegularExpressions;
using ClientDataApi;
using Tarvo.Enums;

namespace ContentBuilder.Records;

/// <summary>Finds what the scripts of the tutorial name and nothing has: a lesson that waits for it would end without a word.</summary>
internal sealed partial class LessonChecks(GameDefinitions definitions, string source)
{
    /// <summary>Those that the game itself fires.</summary>
    private static readonly string[] s_ownActions = ["TapToContinue", "FTUEButtonPressed", "FTUEGlimletReadyToFire"];

    private static readonly FTUECommandType[] s_withElement =
    [
        FTUECommandType.DestroySceneObject, FTUECommandType.InvokeEngineEvent, FTUECommandType.PressAnyUIButton, FTUECommandType.PressGlimletButton, FTUECommandType.PressUIButton,
        FTUECommandType.PressUIButtonCTA, FTUECommandType.PressUIButtonFake, FTUECommandType.RequireUIElement, FTUECommandType.SetSelectableInteractivity, FTUECommandType.ShowUIElement,
        FTUECommandType.SkipNextStepIfMissing, FTUECommandType.SkipNextStepIfPresent, FTUECommandType.WaitForUIElement,
    ];

    private readonly string[] m_files = [.. new[] { "scenes", "templates", "tracks" }.SelectMany(folder => Directory.GetFiles(Path.Combine(source, folder), "*.xml")).Select(File.ReadAllText)];

    /// <summary>The commands that name something, and what they name in vain.</summary>
    public IEnumerable<(object Record, string Lack)> Run()
    {
        HashSet<string> elements = NamesIn(ElementPattern()), actions = [.. NamesIn(ActionPattern()), .. s_ownActions];
        foreach (FTUEPhaseDefinition phase in definitions.FtuePhases?.OfType<FTUEPhaseDefinition>() ?? [])
        {
            FTUEStage[] stages = [.. phase.Stages?.OfType<FTUEStage>() ?? []];
            FTUECommand[] commands = [.. stages.SelectMany(stage => stage.Commands?.OfType<FTUECommand>() ?? [])];
            HashSet<string> known = [.. actions, .. commands.Where(command => command.Command == FTUECommandType.FireFTUEAction).Select(command => command.SceneElementName ?? "")];
            foreach (FTUECommand command in commands.Where(command => !string.IsNullOrEmpty(command.SceneElementName)))
            {
                string name = command.SceneElementName!;
                if (s_withElement.Contains(command.Command) && name.Split(',').FirstOrDefault(one => !elements.Contains(one)) is { } missing)
                {
                    yield return (command, $"no element of the game is called {missing}");
                }
                else if (command.Command == FTUECommandType.WaitForFTUEAction && !known.Contains(name))
                {
                    yield return (command, $"nothing fires the action {name}");
                }
                else if (command.Command is FTUECommandType.GoToStage or FTUECommandType.GoToStageIfOffline && !Array.Exists(stages, stage => stage.Stage == name))
                {
                    yield return (command, $"{phase.FtuePhase} has no stage {name}");
                }
            }
        }
    }

    private HashSet<string> NamesIn(Regex pattern) => [.. m_files.SelectMany(file => pattern.Matches(file)).Select(match => match.Groups[1].Value)];

    [GeneratedRegex("""<ElementIdentifier ID="(\w+)"|<Lesson [^>]*element="(?<1>\w+)""")]
    private static partial Regex ElementPattern();

    [GeneratedRegex("""FireFTUEAction\((\w+)\)|<Lesson [^>]*action="(?<1>\w+)"|(?:m_ftueAction|m_ftueTriggerButtonPress)="(?<1>\w+)"|<FTUEActionGenerator [^>]*m_action="(?<1>\w+)""")]
    private static partial Regex ActionPattern();
}
