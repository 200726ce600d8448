using System.Collections;
using Corvane.Data.Progress;

namespace Corvane.Screens.Tutorial;

/// <summary>Lets the player go where keys and buttons lead.</summary>
public sealed class AllowFreeNavigation(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter()
    {
        Manager.ForceAllowNavigation = true;
        return null;
    }
}
