using System.Collections;
using Corvane.Data.Progress;

namespace Corvane.Screens.Tutorial;

/// <summary>Leaves out the next command where there is no such element.</summary>
public sealed class SkipNextStepIfMissing(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter()
    {
        Processor.SkipNextStep(Element == null);
        return null;
    }
}
