using Corvane.Input.Mapping;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Settings;

/// <summary>The names behind the game, which run by themselves and stand still while the player holds something.</summary>
public sealed class ViewCredits : ViewBase
{
    private static readonly GameInput[] s_holdingInputs = [GameInput.Fire, GameInput.Submit, GameInput.PointerClick];

    private readonly ScrollRectAutoScroller m_creditsScroller = null!;

    protected override void OnSetup(ViewParameters? viewParams) { }

    protected override void OnEnable()
    {
        foreach (GameInput input in s_holdingInputs)
        {
            ControlMapping.Subscribe(input, OnInputOther, InputTrigger.Down);
            ControlMapping.Subscribe(input, OnRelease, InputTrigger.Up);
        }
    }

    protected override void OnDisable()
    {
        foreach (GameInput input in s_holdingInputs)
        {
            ControlMapping.Unsubscribe(input, OnInputOther);
            ControlMapping.Unsubscribe(input, OnRelease);
        }
    }

    private void OnInputOther(float value) => m_creditsScroller.Action_StopScroll();

    private void OnRelease(float value) => m_creditsScroller.Action_StartToScroll();
}
