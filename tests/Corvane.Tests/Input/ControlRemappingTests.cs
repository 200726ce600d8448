using Corvane.Input.Mapping;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Tests;

public sealed class ControlRemappingTests
{
    [Fact]
    public void Each_control_takes_the_next_key_that_is_still_free()
    {
        using var game = new InputRig(menus: true);
        DeviceInput.Key(KeyCode.Return, true);
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.control_remapping);
        game.Frames(60);
        DeviceInput.Key(KeyCode.Return, false);                             // what opened the dialog is no answer
        game.Frames(5);
        foreach (KeyCode key in (KeyCode[])[KeyCode.J, KeyCode.J, KeyCode.K, KeyCode.Return])
        {
            Assert.True(DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.control_remapping));
            Press(key);
        }
        game.Frames(60);
        Assert.True(DialogSystem.Instance.Empty);

        List<GameInput> heard = [];
        foreach (GameInput input in (GameInput[])[GameInput.SteerLeft, GameInput.SteerRight, GameInput.Fire])
        {
            ControlMapping.Subscribe(input, _ => heard.Add(input), InputTrigger.Down);
        }
        Press(KeyCode.J);
        Press(KeyCode.K);
        Press(KeyCode.LeftArrow);
        Press(KeyCode.Return);
        Assert.Equal([GameInput.SteerLeft, GameInput.SteerRight, GameInput.Fire], heard);

        void Press(KeyCode key)
        {
            DeviceInput.Key(key, true);
            game.Frames(2);
            DeviceInput.Key(key, false);
            game.Frames(3);
        }
    }
}
