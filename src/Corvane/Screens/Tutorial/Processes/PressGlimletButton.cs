using System.Collections;
using Corvane.Data.Progress;
using Corvane.Input.Mapping;
using Tarvo.Enums;

namespace Corvane.Screens.Tutorial;

/// <summary>Waits for the shot. The button hears the key that fires by itself; a press on the screen is passed on to it.</summary>
public sealed class PressGlimletButton(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    private const string FTUEGlimletReady = "FTUEGlimletReadyToFire", FTUEButtonPress = "FTUEButtonPressed";

    public override IEnumerator? OnEnter() => WaitForSceneElement(WaitForShot);

    private IEnumerator WaitForShot(SceneObject element)
    {
        bool isFired = false;
        View.Dim(true);
        View.LightUp(element, isSkewed: false);
        View.ShowHowToFire(element);
        View.Cover(element, PassOn).NeverSelectable = true;
        ControlMapping.Subscribe(GameInput.Fire, OnFire, InputTrigger.Down);
        Manager.FireFTUEAction(FTUEGlimletReady);
        try
        {
            while (!isFired)
            {
                yield return null;
            }
        }
        finally
        {
            ControlMapping.Unsubscribe(GameInput.Fire, OnFire);
            View.ShowHowToFire(null);
            View.Unlight();
            View.Dim(false);
        }

        void PassOn()
        {
            Manager.FireFTUEAction(FTUEButtonPress);
            Press(element);
            isFired = true;
        }

        void OnFire(float value) => isFired |= Processor.IsSeen;
    }
}
