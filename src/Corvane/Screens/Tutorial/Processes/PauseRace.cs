using System.Collections;
using Corvane.Data.Progress;

namespace Corvane.Screens.Tutorial;

/// <summary>Lets time in the race come to a stop.</summary>
public sealed class PauseRace(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter()
    {
        Processor.HoldRace();
        return null;
    }
}
