using System.Collections;
using Corvane.Data.Progress;
using Corvane.Screens.Flow;

namespace Corvane.Screens.Tutorial;

/// <summary>Leaves out the next command where there is a server.</summary>
public sealed class SkipNextStepIfOnline(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter()
    {
        Processor.SkipNextStep(!AppFlow.Offline);
        return null;
    }
}
