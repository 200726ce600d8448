using System.Collections;
using Corvane.Data.Progress;
using Corvane.Race.Net;
using Corvane.Screens.Flow;

namespace Corvane.Screens.Tutorial;

/// <summary>Waits for the end of the race, and leaves out the next command for whoever is through by then.</summary>
public sealed class SkipNextStepIfPlayerFinishedRace(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator OnEnter()
    {
        while (SessionManager.CurrentSession is not null && !GameFlow.Instance!.RaceEnding)
        {
            Processor.SkipNextStep(SessionManager.CurrentSession.LocalPlayer is { FinishedRace: true });
            yield return null;
        }
    }
}
