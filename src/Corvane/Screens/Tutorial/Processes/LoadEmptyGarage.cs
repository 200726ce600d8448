using System.Collections;
using Corvane.Data.Progress;

namespace Corvane.Screens.Tutorial;

/// <summary>Only lets time pass.</summary>
public sealed class LoadEmptyGarage(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter() => null;
}
