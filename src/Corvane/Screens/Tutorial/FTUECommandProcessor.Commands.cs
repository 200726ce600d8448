using System.Collections;
using Corvane.Data.Progress;
using Corvane.Meta.Tutorial;
using Corvane.Screens.Flow;
using Tarvo.Enums;

namespace Corvane.Screens.Tutorial;

public sealed partial class FTUECommandProcessor
{
    /// <summary>What each command does. The three that are missing belong to tutorials of the past.</summary>
    private static readonly Dictionary<FTUECommandType, Command> s_commands = new()
    {
        [FTUECommandType.AllowFreeNavigation] = Run((command, script) => new AllowFreeNavigation(command, script)),
        [FTUECommandType.AllowGestures] = At((script, _) => script.View.Block(false), asksPlayer: true),
        [FTUECommandType.AllowRename] = Run((command, script) => new AllowRename(command, script), asksPlayer: true),
        [FTUECommandType.CompleteFTUEPhase] = At((script, _) =>
        {
            script.Count(script.Stage.Stage);
            script.CompletePhase();
        }),
        [FTUECommandType.CompleteFTUEStage] = At((script, _) => script.CompleteStage()),
        [FTUECommandType.DestroySceneObject] = Run((command, script) => new DestroySceneObject(command, script)),
        [FTUECommandType.ExitFTUEPhase] = At((_, _) => FTUEManager.Instance!.ExitCurrentPhase()),
        [FTUECommandType.FireFTUEAction] = At((_, command) => FTUEManager.Instance!.FireFTUEAction(command.SceneElementName), asksPlayer: true),
        [FTUECommandType.GoToStage] = At((script, command) => script.GoToStage(command.SceneElementName)),
        [FTUECommandType.GoToStageIfOffline] = At((script, command) =>
        {
            if (AppFlow.Offline)
            {
                script.GoToStage(command.SceneElementName);
            }
        }),
        [FTUECommandType.HideOverlay] = At((script, _) => script.View.Dim(false)),
        [FTUECommandType.HideSkipButtonTouch] = At((script, _) => script.View.ShowSkipTouch(false)),
        [FTUECommandType.HideUIElement] = At((script, _) => script.View.Unlight()),
        [FTUECommandType.InstantiateTemplate] = Run((command, script) => new InstatiateTemplate(command, script), asksPlayer: true),
        [FTUECommandType.InvokeEngineEvent] = Run((command, script) => new TriggerSceneEventInvoker(command, script), asksPlayer: true),
        [FTUECommandType.LoadEmptyGarage] = Run((command, script) => new LoadEmptyGarage(command, script), asksPlayer: true),
        [FTUECommandType.OverrideAIBehaviour] = Run((command, script) => new OverrideAIBehaviour(command, script)),
        [FTUECommandType.PauseRace] = Run((command, script) => new PauseRace(command, script), asksPlayer: true),
        [FTUECommandType.PressAnyUIButton] = Run((command, script) => new PressAnyUIButton(command, script), asksPlayer: true),
        [FTUECommandType.PressGlimletButton] = Run((command, script) => new PressGlimletButton(command, script), asksPlayer: true),
        [FTUECommandType.PressUIButton] = Run((command, script) => new PressUIButton(command, script), asksPlayer: true),
        [FTUECommandType.PressUIButtonCTA] = Run((command, script) => new PressUIButtonCTA(command, script), asksPlayer: true),
        [FTUECommandType.PressUIButtonFake] = Run((command, script) => new PressUIButtonFake(command, script), asksPlayer: true),
        [FTUECommandType.RemoveStaticPUD] = At((script, _) => script.View.HideText()) with { IsInstant = false },
        [FTUECommandType.RequireUIElement] = Run((command, script) => new RequireUIElement(command, script)),
        [FTUECommandType.ResetFreeNavigation] = Run((command, script) => new ResetFreeNavigation(command, script)),
        [FTUECommandType.ResumeRace] = At((script, _) => script.ReleaseRace()),
        [FTUECommandType.SetSelectableInteractivity] = Run((command, script) => new SetSelectableInteractivity(command, script)),
        [FTUECommandType.ShowOverlay] = At((script, _) => script.View.Dim(true), asksPlayer: true),
        [FTUECommandType.ShowSkipButtonTouch] = At((script, _) => script.View.ShowSkipTouch(true)),
        [FTUECommandType.ShowStaticPUD] = Run((command, script) => new ShowHelperText(command, script), asksPlayer: true),
        [FTUECommandType.ShowUIElement] = Run((command, script) => new ShowUIElement(command, script), asksPlayer: true),
        [FTUECommandType.SkipNextStepIfMissing] = Run((command, script) => new SkipNextStepIfMissing(command, script)),
        [FTUECommandType.SkipNextStepIfOffline] = Run((command, script) => new SkipNextStepIfOffline(command, script)),
        [FTUECommandType.SkipNextStepIfOnline] = Run((command, script) => new SkipNextStepIfOnline(command, script)),
        [FTUECommandType.SkipNextStepIfPlayerFinishedRace] = Run((command, script) => new SkipNextStepIfPlayerFinishedRace(command, script), asksPlayer: true),
        [FTUECommandType.SkipNextStepIfPresent] = Run((command, script) => new SkipNextStepIfPresent(command, script)),
        [FTUECommandType.StartFTUERace] = At((_, _) => FirstRunFlow.Instance!.StartTutorialRace()),
        [FTUECommandType.WaitForFTUEAction] = Run((command, script) => new WaitForFTUEAction(command, script), asksPlayer: true),
        [FTUECommandType.WaitForUIElement] = Run((command, script) => new WaitForUIElement(command, script), asksPlayer: true),
        [FTUECommandType.WaitForUIPageChange] = Run((command, script) => new WaitForUIPageChange(command, script)),
        [FTUECommandType.WaitForUIPageClose] = Run((command, script) => new WaitForUIPageClose(command, script)),
    };

    /// <summary>A command that others may have to wait for.</summary>
    private static Command Run(Func<FTUECommandDefinition, FTUECommandProcessor, GuidedProcess> make, bool asksPlayer = false) => new((script, command) => make(command, script).OnEnter(), asksPlayer);

    /// <summary>A command that acts at once.</summary>
    private static Command At(Action<FTUECommandProcessor, FTUECommandDefinition> act, bool asksPlayer = false) => new(
        (script, command) =>
        {
            act(script, command);
            return null;
        },
        asksPlayer,
        IsInstant: true);

    /// <summary>How a command begins.</summary>
    /// <param name="Begin">Acts, and gives the steps that wait for the rest, if there are any.</param>
    /// <param name="AsksPlayer">Whoever leaves the tutorial is spared it.</param>
    /// <param name="IsInstant">The next command comes in the next frame, whatever the script says.</param>
    private sealed record Command(Func<FTUECommandProcessor, FTUECommandDefinition, IEnumerator?> Begin, bool AsksPlayer = false, bool IsInstant = false);
}
