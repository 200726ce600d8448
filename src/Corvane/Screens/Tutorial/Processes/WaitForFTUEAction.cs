using System.Collections;
using Corvane.Data.Progress;

namespace Corvane.Screens.Tutorial;

/// <summary>Waits for something that the game tells lessons of, or only until the player has read the text.</summary>
public sealed class WaitForFTUEAction(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    /// <summary>Whatever happens ends such a wait.</summary>
    private const string TapToContinue = "TapToContinue";

    public override IEnumerator OnEnter()
    {
        bool isTap = Instruction.SceneElementName == TapToContinue, hasCome = false;
        Manager.OnFTUEAction += Hear;
        View.ShowContinue(isTap);
        try
        {
            while (!hasCome)
            {
                yield return null;
            }
        }
        finally
        {
            Manager.OnFTUEAction -= Hear;
            View.ShowContinue(false);
        }

        void Hear(string fired) => hasCome |= isTap || fired == Instruction.SceneElementName;
    }
}
