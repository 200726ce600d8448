using System.Collections;
using Corvane.Data.Progress;
using Corvane.Localisation;

namespace Corvane.Screens.Tutorial;

/// <summary>Lets a driver say something.</summary>
public sealed class ShowHelperText(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter()
    {
        View.Say(StringTable.GetString(Instruction.LocalisedString), Instruction.TextPosition, Instruction.Character);
        return null;
    }
}
