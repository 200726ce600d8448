using System.Collections;
using Corvane.Data.Progress;
using Corvane.Screens.Flow;

namespace Corvane.Screens.Tutorial;

/// <summary>Leaves out the next command where there is no server.</summary>
public sealed class SkipNextStepIfOffline(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter()
    {
        Processor.SkipNextStep(AppFlow.Offline);
        return null;
    }
}
