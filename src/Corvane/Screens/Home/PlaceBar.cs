using Corvane.Input.Mapping;
using Corvane.Meta.Tutorial;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>The bar of places looks like tabs, so that the keys for tabs press the places beside home.</summary>
public sealed class PlaceBar : Component
{
    private readonly QXButton m_previous = null!;
    private readonly QXButton m_next = null!;

    /// <summary>Opens the page on one side of home, as its button does.</summary>
    public void Turn(int way) => Press(way < 0 ? m_previous : m_next);

    protected override void OnEnable()
    {
        ControlMapping.Subscribe(GameInput.TabPrevious, OnPrevious, InputTrigger.Down);
        ControlMapping.Subscribe(GameInput.TabNext, OnNext, InputTrigger.Down);
    }

    protected override void OnDisable()
    {
        ControlMapping.Unsubscribe(GameInput.TabPrevious, OnPrevious);
        ControlMapping.Unsubscribe(GameInput.TabNext, OnNext);
    }

    /// <summary>Under a dialog or a search the button itself takes no press.</summary>
    private static void Press(QXButton place)
    {
        if (MenuSystem.Instance.CurrentState == PageStackSystem<MenuPage>.State.Open && FTUEManager.Instance.OrNull()?.IsAnyPhaseInProgress() != true)
        {
            place.Press();
        }
    }

    private void OnPrevious(float value) => Turn(-1);

    private void OnNext(float value) => Turn(1);
}
