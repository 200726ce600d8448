using Corvane.Data.Progress;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Tutorial;

/// <summary>Waits until the player presses a control, which calls for it by itself.</summary>
public sealed class PressUIButtonCTA(FTUECommandDefinition instruction, FTUECommandProcessor processor) : PressUIButton(instruction, processor)
{
    protected override void Show(SceneObject element, bool shown) => element.OrNull()?.GetComponent<QXSelectable>().OrNull()?.SetCallToAction(shown);
}
