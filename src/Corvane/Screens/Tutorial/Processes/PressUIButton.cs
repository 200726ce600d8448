using System.Collections;
using Corvane.Data.Progress;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Tutorial;

/// <summary>Waits until the player presses a control. What lies over it takes the press and passes it on.</summary>
public class PressUIButton(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    private const string FTUEButtonPress = "FTUEButtonPressed";

    /// <summary>Whether the control itself hears of the press.</summary>
    protected virtual bool IsReal => true;

    public override IEnumerator? OnEnter() => WaitForSceneElement(WaitForPress);

    /// <summary>Draws the player's eye to the control, or no longer.</summary>
    protected virtual void Show(SceneObject element, bool shown)
    {
        if (shown)
        {
            View.LightUp(element, Instruction.TextPosition == FTUETextPosition.Skewed);
        }
    }

    private IEnumerator WaitForPress(SceneObject element)
    {
        bool isPressed = false;
        Manager.OnFTUEAction += Hear;
        Show(element, true);
        View.Block(true);
        QXButton area = View.Cover(element, static () => Manager.FireFTUEAction(FTUEButtonPress));
        try
        {
            Processor.LeadOnlyTo(area);
            while (!isPressed)
            {
                yield return null;
            }
            if (IsReal)
            {
                Press(element);
            }
        }
        finally
        {
            Manager.OnFTUEAction -= Hear;
            Show(element, false);
            View.Unlight();
            View.Block(false);
            Processor.LeadOnlyTo(null);
        }

        void Hear(string action) => isPressed |= action == FTUEButtonPress;
    }
}
