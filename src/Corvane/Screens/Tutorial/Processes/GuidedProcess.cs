using System.Collections;
using Corvane.Data.Progress;
using Corvane.Meta.Tutorial;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Tutorial;

/// <summary>Does what one command of a lesson asks for. Whatever it has begun ends with its steps, however they end.</summary>
/// <param name="instruction">The command.</param>
/// <param name="processor">The lesson.</param>
public abstract class GuidedProcess(FTUECommandDefinition instruction, FTUECommandProcessor processor)
{
    /// <summary>Seconds in which an element has to appear, and those in which a page has to have one that it is known for.</summary>
    protected const float TimeoutDelay = 5;

    protected static FTUEManager Manager => FTUEManager.Instance!;

    protected FTUECommandDefinition Instruction => instruction;

    protected FTUECommandProcessor Processor => processor;

    protected LessonView View => processor.View;

    /// <summary>The first element of the name that the command gives, wherever it is; null when there is none.</summary>
    protected SceneObject? Element => ElementRepository.Instance!.GetNamedElement(instruction.SceneElementName);

    /// <summary>Acts, and gives the steps that wait for the rest, if there are any.</summary>
    public abstract IEnumerator? OnEnter();

    /// <summary>The first element of a name that is wholly on the screen, or else one of which a corner is.</summary>
    protected static SceneObject? FindValidElement(string name)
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

    /// <summary>Waits for the element that the command names, and acts on it. One that never comes ends the lesson.</summary>
    protected IEnumerator WaitForSceneElement(Func<SceneObject, IEnumerator?> act)
    {
        SceneObject? element;
        for (float time = 0; (element = FindValidElement(instruction.SceneElementName)) == null; time += Time.Delta)
        {
            if (time > TimeoutDelay)
            {
                processor.ShowErrorPopup(instruction.SceneElementName + " missing");
                yield break;
            }
            yield return null;
        }
        IEnumerator? steps = act(element);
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

    /// <summary>Has a control do what a press on it does.</summary>
    protected static void Press(SceneObject element)
    {
        QXCurveAnimatedGraphic.CancelGlobalInputCooldown();                 // the press that is passed on has begun it
        if (element.GetComponent<QXButton>() is { } button)
        {
            button.Press();
        }
        else
        {
            element.GetComponent<QXTappable>().OrNull()?.OnTap.Invoke();
        }
    }
}
