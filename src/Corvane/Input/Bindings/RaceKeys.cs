using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Tarvo.Enums;

namespace Corvane.Input.Bindings;

/// <summary>The keys and buttons that do something beside driving in a race. One with which the player steers or fires does nothing else there, whatever it does in menus.</summary>
public static class RaceKeys
{
    private static readonly GameInput[] s_driving = [GameInput.SteerLeft, GameInput.SteerRight, GameInput.Fire];

    public static bool ArePressed(GameInput gameInput) => For(gameInput, ControlMapping.LastInputType).Any(Engine.Input.GetKeyDown);

    public static IEnumerable<KeyCode> For(GameInput gameInput, InputType device)
    {
        List<GameInputBinding> sets = QXInputModule.Current!.GetInputMonitor<InputMonitor>()!.CurrentBindings.CurrentInputBindings;
        List<BindingData> controls = sets.Find(set => set.BindingInputType == device).OrNull()?.BindingData ?? [];
        return KeysOf(gameInput).Except(s_driving.SelectMany(KeysOf));

        IEnumerable<KeyCode> KeysOf(GameInput input) => controls.Where(data => data.GameInput == input).SelectMany(data => data.ButtonBindings).Select(button => button.Key);
    }
}
