using System.Collections;
using Corvane.Data.Progress;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Tutorial;

/// <summary>Switches a control on or off. An argument that says neither changes nothing.</summary>
public sealed class SetSelectableInteractivity(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter() => WaitForSceneElement(element =>
    {
        if (element.GetComponent<QXSelectable>() is { } control && bool.TryParse(Instruction.Argument, out bool isOn))
        {
            control.Interactable = isOn;
        }
        return null;
    });
}
