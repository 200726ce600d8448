using System.Collections;
using Corvane.Data.Progress;

namespace Corvane.Screens.Tutorial;

/// <summary>Takes an element away, if it is there.</summary>
public sealed class DestroySceneObject(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter()
    {
        EngineObject.Destroy(Element);
        return null;
    }
}
