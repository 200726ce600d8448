using Corvane.Data.Progress;

namespace Corvane.Screens.Tutorial;

/// <summary>Waits until the player presses a control, which does nothing.</summary>
public sealed class PressUIButtonFake(FTUECommandDefinition instruction, FTUECommandProcessor processor) : PressUIButton(instruction, processor)
{
    protected override bool IsReal => false;
}
