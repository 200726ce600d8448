using System.Collections;
using Corvane.Data.Progress;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Tutorial;

/// <summary>Invokes what an element holds, once its page is open; a page that has no such element is left alone after a while.</summary>
public sealed class TriggerSceneEventInvoker(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator OnEnter()
    {
        for (float time = 0; time < TimeoutDelay;)
        {
            if (Element.OrNull()?.GetComponent<SceneEventInvoker>() is { } invoker)
            {
                invoker.InvokeSceneEventSafe();
                yield break;
            }
            time += MenuSystem.Instance.CurrentPage.OrNull()?.Identifier == Instruction.Argument ? Time.UnscaledDelta : 0;
            yield return null;
        }
    }
}
