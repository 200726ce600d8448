using Corvane.Input.Bindings;
using Corvane.Input.Processors;
using Tarvo.Enums;

namespace Corvane.Tests;

public class CombinedInputTests
{
    [Fact]
    public void Keys_make_a_direction_until_they_are_let_go()
    {
        using var rig = new InputRig();
        var combined = new InputVectorised();
        var heard = new List<string>();
        combined.VectorisedGameInputHandlers += (_, way) => heard.Add($"{way.X} {way.Y}");
        combined.Initialise([new GameInputBinding
        {
            BindingData = [new BindingData { GameInput = GameInput.PointerMove, VectorisedBindings = [new VectorisedBinding { XComponents = [GameInput.SteerRight], YComponents = [GameInput.Fire] }] }],
        }]);
        DeviceInput.Key(KeyCode.D, true);
        Run(3);
        DeviceInput.Key(KeyCode.Space, true);
        Run(2);
        DeviceInput.Key(KeyCode.D, false);
        DeviceInput.Key(KeyCode.Space, false);
        Run(3);
        combined.Shutdown();
        Assert.Equal(["1 0", "1 1", "0 0"], heard.Distinct());
        Assert.Single(heard, way => way == "0 0");

        void Run(int frames)
        {
            for (; frames > 0; frames--)
            {
                rig.Frames(1);
                combined.Update();
            }
        }
    }

    /// <summary>0.8 every tenth of a second, beyond a threshold of 0.5 for 0.2 s.</summary>
    [Theory]
    [InlineData(false, false, "0.8 0.8 0.8 0.8 0.8", "--x--")]
    [InlineData(false, true, "0.8 0.8 0.8 0.8 0.8", "--xxx")]
    [InlineData(false, true, "0.8 0.8 0.8 -0.8 -0.8 -0.8 0.4", "--x--x-")]
    [InlineData(true, true, "0.8 0.8", "xx")]
    [InlineData(true, false, "0.8 0.8", "--")]
    public void A_held_input_counts_after_its_time(bool ignoreInitial, bool continuous, string inputs, string expected)
    {
        var debounce = new InputDebounce(0.5f, 0.2f, 0);
        debounce.Reset(ignoreInitial, continuous);
        string got = string.Concat(inputs.Split(' ').Select(input =>
        {
            debounce.Update(float.Parse(input, System.Globalization.CultureInfo.InvariantCulture), 0.1f);
            return debounce.TimeExceeded ? 'x' : '-';
        }));
        Assert.Equal(expected, got);
    }
}
