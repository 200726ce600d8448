using System.Collections;
using Corvane.Data.Progress;

namespace Corvane.Screens.Tutorial;

/// <summary>Leaves the phase where an element is not to be seen. It can be entered again.</summary>
public sealed class RequireUIElement(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter()
    {
        if (FindValidElement(Instruction.SceneElementName) == null)
        {
            Manager.ExitCurrentPhase();
        }
        return null;
    }
}
