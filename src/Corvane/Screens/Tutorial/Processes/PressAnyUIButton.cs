using System.Collections;
using Corvane.Data.Progress;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Tutorial;

/// <summary>Waits until the player presses one of several controls, also one that comes later.</summary>
public sealed class PressAnyUIButton(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator OnEnter()
    {
        string[] names = Instruction.SceneElementName.Split(',');
        List<SceneObject> seen = [];
        SceneObject? pressed = null;
        try
        {
            while (pressed == null)
            {
                foreach (SceneObject element in names.SelectMany(ElementRepository.Instance!.GetAllNamedElements).Except(seen).ToArray())
                {
                    seen.Add(element);
                    Processor.LeadOnlyTo(View.Cover(element, () => pressed = element));
                }
                yield return null;
            }
            if (pressed.OrNull() is { } control)
            {
                Press(control);
            }
        }
        finally
        {
            View.Unlight();
            Processor.LeadOnlyTo(null);
        }
    }
}
