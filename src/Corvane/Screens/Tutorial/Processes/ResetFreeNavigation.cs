using System.Collections;
using Corvane.Data.Progress;

namespace Corvane.Screens.Tutorial;

/// <summary>Leads the player again.</summary>
public sealed class ResetFreeNavigation(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter()
    {
        Manager.ForceAllowNavigation = false;
        return null;
    }
}
