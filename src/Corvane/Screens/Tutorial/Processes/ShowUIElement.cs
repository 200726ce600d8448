using System.Collections;
using Corvane.Data.Progress;
using Tarvo.Enums;

namespace Corvane.Screens.Tutorial;

/// <summary>Lights a control up until another command ends that.</summary>
public sealed class ShowUIElement(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter() => WaitForSceneElement(element =>
    {
        View.LightUp(element, isSkewed: Instruction.TextPosition == FTUETextPosition.Skewed);
        return null;
    });
}
