using System.Collections;
using Corvane.Data.Progress;

namespace Corvane.Screens.Tutorial;

/// <summary>Waits until an element is to be seen.</summary>
public sealed class WaitForUIElement(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter() => WaitForSceneElement(static _ => null);
}
