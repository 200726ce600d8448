using System.Collections;
using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Data.Bundles;
using Corvane.Data.Progress;
using Corvane.Localisation;
using Corvane.Meta.Tutorial;
using Corvane.Race.Ai;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Tutorial;

public sealed partial class FTUECommandProcessor
{
    /// <summary>Whatever a wait for an action accepts: the player only has to have read the text.</summary>
    private const string TapToContinue = "TapToContinue";

    /// <summary>Seconds in which an element has to appear, and those in which a page has to have one that it is known for.</summary>
    private const float ElementSeconds = 5;

    /// <summary>What each command does. The three that are missing belong to tutorials of the past.</summary>
    private static readonly Dictionary<FTUECommandType, Command> s_commands = new()
    {
        [FTUECommandType.AllowFreeNavigation] = Do((_, _) => FTUEManager.Instance!.ForceAllowNavigation = true),
        [FTUECommandType.AllowGestures] = At(player => player.m_view.Block(false), asksPlayer: true),
        [FTUECommandType.AllowRename] = Do((script, _) => script.m_skipNextStep = PlayerStateManager.Instance!.LocalPlayerState.PlayerName.Length > 0, asksPlayer: true),
        [FTUECommandType.CompleteFTUEPhase] = At(script =>
        {
            script.Count(script.Stage.Stage);
            script.CompletePhase();
        }),
        [FTUECommandType.CompleteFTUEStage] = At(script => script.CompleteStage()),
        [FTUECommandType.DestroySceneObject] = Do((_, command) => Destroy(Find(command))),
        [FTUECommandType.ExitFTUEPhase] = At(_ => FTUEManager.Instance!.ExitCurrentPhase()),
        [FTUECommandType.FireFTUEAction] = new((_, command) => Fire(command.SceneElementName), AsksPlayer: true, IsInstant: true),
        [FTUECommandType.GoToStage] = new((script, command) => script.GoTo(command), IsInstant: true),
        [FTUECommandType.GoToStageIfOffline] = new((script, command) => AppFlow.Offline ? script.GoTo(command) : null, IsInstant: true),
        [FTUECommandType.HideOverlay] = At(script => script.m_view.Dim(false)),
        [FTUECommandType.HideSkipButtonTouch] = At(script => script.m_view.ShowSkipTouch(false)),
        [FTUECommandType.HideUIElement] = At(script => script.m_view.Unlight()),
        [FTUECommandType.InstantiateTemplate] = Do((script, command) => script.Make(command.SceneElementName), asksPlayer: true),
        [FTUECommandType.InvokeEngineEvent] = new((_, command) => InvokeSceneEvent(command), AsksPlayer: true),
        [FTUECommandType.LoadEmptyGarage] = Do((_, _) => { }, asksPlayer: true),
        [FTUECommandType.OverrideAIBehaviour] = new((script, command) => script.OverrideAIBehaviour(command.SceneElementName)),
        [FTUECommandType.PauseRace] = Do((script, _) => script.HoldRace(), asksPlayer: true),
        [FTUECommandType.PressAnyUIButton] = new((script, command) => script.PressAny(command), AsksPlayer: true),
        [FTUECommandType.PressGlimletButton] = WithElement((script, _, element) => script.PressPowerUp(element)),
        [FTUECommandType.PressUIButton] = WithElement((script, command, element) => script.Press(element, Light.Frame, command)),
        [FTUECommandType.PressUIButtonCTA] = WithElement((script, command, element) => script.Press(element, Light.CallToAction, command)),
        [FTUECommandType.PressUIButtonFake] = WithElement((script, command, element) => script.Press(element, Light.Frame, command, isReal: false)),
        [FTUECommandType.RemoveStaticPUD] = Do((script, _) => script.m_view.HideText()),
        [FTUECommandType.RequireUIElement] = Do((_, command) =>
        {
            if (FindVisible(command.SceneElementName) == null)
            {
                FTUEManager.Instance!.ExitCurrentPhase();
            }
        }),
        [FTUECommandType.ResetFreeNavigation] = Do((_, _) => FTUEManager.Instance!.ForceAllowNavigation = false),
        [FTUECommandType.ResumeRace] = At(script => script.ReleaseRace()),
        [FTUECommandType.SetSelectableInteractivity] = WithElement((_, command, element) =>
        {
            if (element.GetComponent<QXSelectable>() is { } control && bool.TryParse(command.Argument, out bool isOn))
            {
                control.Interactable = isOn;
            }
            return null;
        }, asksPlayer: false),
        [FTUECommandType.ShowOverlay] = At(script => script.m_view.Dim(true), asksPlayer: true),
        [FTUECommandType.ShowSkipButtonTouch] = At(script => script.m_view.ShowSkipTouch(true)),
        [FTUECommandType.ShowStaticPUD] = Do((script, command) => script.m_view.Say(StringTable.GetString(command.LocalisedString), command.TextPosition, command.Character), asksPlayer: true),
        [FTUECommandType.ShowUIElement] = WithElement((script, command, element) =>
        {
            script.m_view.LightUp(element, isSkewed: command.TextPosition == FTUETextPosition.Skewed);
            return null;
        }),
        [FTUECommandType.SkipNextStepIfMissing] = Do((script, command) => script.m_skipNextStep = Find(command) == null),
        [FTUECommandType.SkipNextStepIfPresent] = Do((script, command) => script.m_skipNextStep = Find(command) != null),
        [FTUECommandType.SkipNextStepIfOffline] = Do((script, _) => script.m_skipNextStep = AppFlow.Offline),
        [FTUECommandType.SkipNextStepIfOnline] = Do((script, _) => script.m_skipNextStep = !AppFlow.Offline),
        [FTUECommandType.SkipNextStepIfPlayerFinishedRace] = new((script, _) => script.WaitForEndOfRace(), AsksPlayer: true),
        [FTUECommandType.StartFTUERace] = At(_ => FirstRunFlow.Instance!.StartTutorialRace()),
        [FTUECommandType.WaitForFTUEAction] = new((script, command) => script.WaitForAction(command.SceneElementName), AsksPlayer: true),
        [FTUECommandType.WaitForUIElement] = WithElement((_, _, _) => null),
        [FTUECommandType.WaitForUIPageChange] = new((script, command) => script.WaitForPage(command.Argument)),
        [FTUECommandType.WaitForUIPageClose] = new((_, command) => WaitForClosedPage(command.SceneElementName)),
    };

    private static Command Do(Action<FTUECommandProcessor, FTUECommandDefinition> action, bool asksPlayer = false) => new(Once(action), asksPlayer);

    private static Command At(Action<FTUECommandProcessor> action, bool asksPlayer = false) => new(Once((script, _) => action(script)), asksPlayer, IsInstant: true);

    /// <summary>Waits for the element that the command names, and acts on it.</summary>
    private static Command WithElement(Func<FTUECommandProcessor, FTUECommandDefinition, SceneObject, IEnumerator?> act, bool asksPlayer = true) =>
        new((script, command) => script.WaitForElement(command, act), asksPlayer);

    private static Func<FTUECommandProcessor, FTUECommandDefinition, IEnumerator?> Once(Action<FTUECommandProcessor, FTUECommandDefinition> action) => (script, command) =>
    {
        action(script, command);
        return null;
    };

    private static SceneObject? Find(FTUECommandDefinition command) => ElementRepository.Instance!.GetNamedElement(command.SceneElementName);

    /// <summary>The first element of a name that is wholly on the screen, or else one of which a corner is.</summary>
    private static SceneObject? FindVisible(string name)
    {
        SceneObject? partly = null;
        foreach (SceneObject element in ElementRepository.Instance!.GetAllNamedElements(name))
        {
            if (!element.ActiveInHierarchy)
            {
                continue;
            }
            if (element.Transform is not RectTransform place)
            {
                return element;
            }
            Rect on = place.ScreenRect;
            bool left = on.Min.X >= 0 && on.Min.X < Screen.Width, right = on.Max.X >= 0 && on.Max.X <= Screen.Width;
            bool bottom = on.Min.Y >= 0 && on.Min.Y < Screen.Height, top = on.Max.Y >= 0 && on.Max.Y <= Screen.Height;
            if (left && right && bottom && top)
            {
                return element;
            }
            partly = partly == null && (left || right) && (bottom || top) ? element : partly;
        }
        return partly;
    }

    private static IEnumerator? Fire(string action)
    {
        FTUEManager.Instance!.FireFTUEAction(action);
        return null;
    }

    private IEnumerator? GoTo(FTUECommandDefinition command)
    {
        GoToStage(command.SceneElementName);
        return null;
    }

    private void Make(string template)
    {
        if (AssetManager.Instance!.LoadAsset<SceneObject>(template) is { } found)
        {
            Instantiate(found);
        }
        else
        {
            Fail($"there is no template {template}");
        }
    }

    private IEnumerator WaitForElement(FTUECommandDefinition command, Func<FTUECommandProcessor, FTUECommandDefinition, SceneObject, IEnumerator?> act)
    {
        SceneObject? element;
        for (float time = 0; (element = FindVisible(command.SceneElementName)) == null; time += Time.Delta)
        {
            if (time > ElementSeconds)
            {
                Fail(command.SceneElementName + " missing");
                yield break;
            }
            yield return null;
        }
        IEnumerator? steps = act(this, command, element);
        try
        {
            while (steps?.MoveNext() == true)
            {
                yield return null;
            }
        }
        finally
        {
            (steps as IDisposable)?.Dispose();
        }
    }

    private IEnumerator WaitForAction(string action)
    {
        bool isTap = action == TapToContinue, hasCome = false;
        FTUEManager tutorial = FTUEManager.Instance!;
        tutorial.OnFTUEAction += Hear;
        m_view.ShowContinue(isTap);
        try
        {
            while (!hasCome)
            {
                yield return null;
            }
        }
        finally
        {
            tutorial.OnFTUEAction -= Hear;
            m_view.ShowContinue(false);
        }

        void Hear(string fired) => hasCome |= isTap || fired == action;
    }

    private IEnumerator WaitForPage(string page)
    {
        m_delay = -1;
        while (MenuSystem.Instance.CurrentPage.OrNull()?.Identifier != page && DialogSystem.Instance.CurrentPage.OrNull()?.Identifier != page)
        {
            yield return null;
        }
    }

    /// <summary>Until the page has gone the player may go wherever it leads.</summary>
    private static IEnumerator WaitForClosedPage(string page)
    {
        FTUEManager tutorial = FTUEManager.Instance!;
        bool isClosed = false;
        MenuSystem.Instance.OnGUIPageClosed += Hear;
        DialogSystem.Instance.OnGUIPageClosed += Hear;
        OverlaySystem.Instance.OnGUIPageClosed += Hear;
        tutorial.IsWaitingForUIPageClose = true;
        QXSelectableController.Instance?.FindAndSelectNewSelectable();
        try
        {
            while (!isClosed)
            {
                yield return null;
            }
        }
        finally
        {
            tutorial.IsWaitingForUIPageClose = false;
            MenuSystem.Instance.OnGUIPageClosed -= Hear;
            DialogSystem.Instance.OnGUIPageClosed -= Hear;
            OverlaySystem.Instance.OnGUIPageClosed -= Hear;
        }

        void Hear(GuiPage closed) => isClosed |= closed.Identifier == page;
    }

    /// <summary>Whoever is through by the end of the race has nothing to do in the next command.</summary>
    private IEnumerator WaitForEndOfRace()
    {
        while (SessionManager.CurrentSession is not null && !GameFlow.Instance!.RaceEnding)
        {
            m_skipNextStep = SessionManager.CurrentSession.LocalPlayer is { FinishedRace: true };
            yield return null;
        }
    }

    /// <summary>Invokes what the element holds, once its page is open; a page that has no such element is left alone after a while.</summary>
    private static IEnumerator InvokeSceneEvent(FTUECommandDefinition command)
    {
        for (float time = 0; time < ElementSeconds;)
        {
            if (Find(command).OrNull()?.GetComponent<SceneEventInvoker>() is { } invoker)
            {
                invoker.InvokeSceneEventSafe();
                yield break;
            }
            time += MenuSystem.Instance.CurrentPage.OrNull()?.Identifier == command.Argument ? Time.UnscaledDelta : 0;
            yield return null;
        }
    }

    /// <summary>Gives a racer another manner: the file of its tree, a comma and its place among the racers.</summary>
    private IEnumerator OverrideAIBehaviour(string message)
    {
        string[] parts = message.Split(',');
        ControllerAI? driver = parts.Length == 2 && int.TryParse(parts[1], CultureInfo.InvariantCulture, out int index)
            ? RaceCharactersManager.Instance?.Characters.ElementAtOrDefault(index).OrNull()?.GetComponentInChildren<ControllerAI>()
            : null;
        if (driver == null)
        {
            Fail($"'{message}' is no tree and racer");
            yield break;
        }
        Routine? loading = RoutineUtils.RunRoutine(ImportAITree.Instance!.ImportJsonTree(parts[0], tree =>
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

    /// <summary>How a command begins.</summary>
    /// <param name="Begin">Acts, and gives the steps that wait for the rest, if there are any.</param>
    /// <param name="AsksPlayer">Whoever leaves the tutorial is spared it.</param>
    /// <param name="IsInstant">The next command comes in the next frame, whatever the script says.</param>
    private sealed record Command(Func<FTUECommandProcessor, FTUECommandDefinition, IEnumerator?> Begin, bool AsksPlayer = false, bool IsInstant = false);
}
