using System.Collections;
using Corvane.Data.Progress;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Tutorial;

/// <summary>Waits until a page has gone. Until then the player may go wherever it leads.</summary>
public sealed class WaitForUIPageClose(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator OnEnter()
    {
        bool isClosed = false;
        MenuSystem.Instance.OnGUIPageClosed += Hear;
        DialogSystem.Instance.OnGUIPageClosed += Hear;
        OverlaySystem.Instance.OnGUIPageClosed += Hear;
        Manager.IsWaitingForUIPageClose = true;
        QXSelectableController.Instance?.FindAndSelectNewSelectable();
        try
        {
            while (!isClosed)
            {
                yield return null;
            }
        }
        finally
        {
            Manager.IsWaitingForUIPageClose = false;
            MenuSystem.Instance.OnGUIPageClosed -= Hear;
            DialogSystem.Instance.OnGUIPageClosed -= Hear;
            OverlaySystem.Instance.OnGUIPageClosed -= Hear;
        }

        void Hear(GuiPage closed) => isClosed |= closed.Identifier == Instruction.SceneElementName;
    }
}
