using System.Collections;
using Corvane.Data.Progress;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Tutorial;

/// <summary>Waits until a page is open. The next command comes in the same frame.</summary>
public sealed class WaitForUIPageChange(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    private const float ForcedDuration = -1;

    public override IEnumerator OnEnter()
    {
        Processor.SetDelay(ForcedDuration);
        while (MenuSystem.Instance.CurrentPage.OrNull()?.Identifier != Instruction.Argument && DialogSystem.Instance.CurrentPage.OrNull()?.Identifier != Instruction.Argument)
        {
            yield return null;
        }
    }
}
