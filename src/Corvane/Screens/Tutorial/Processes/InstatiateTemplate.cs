using System.Collections;
using Corvane.Data.Bundles;
using Corvane.Data.Progress;

namespace Corvane.Screens.Tutorial;

/// <summary>Makes something from a template.</summary>
public sealed class InstatiateTemplate(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter()
    {
        if (AssetManager.Instance!.LoadAsset<SceneObject>(Instruction.SceneElementName) is { } found)
        {
            EngineObject.Instantiate(found);
        }
        else
        {
            Processor.ShowErrorPopup($"there is no template {Instruction.SceneElementName}");
        }
        return null;
    }
}
