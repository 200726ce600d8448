using System.Reflection;
using Corvane.Input.Modifiers;
using Tarvo.Enums;

namespace Corvane.Tests;

public class ModifierTests
{
    private static readonly AnimationCurve s_quarter = new(new Keyframe(0, 0.125f), new Keyframe(0.5f, 0.25f), new Keyframe(1, 0.8f));

    /// <summary>A held or moving input goes in, one value a call; what the hub would hear comes out.</summary>
    public static TheoryData<string, InputModifier, float, float[], float[]> Sequences => new()
    {
        { "the gate opens at 0.5 and closes at 0.4", new ModifierDeadZone(), 0.1f, [0.45f, 0.55f, 0.45f, 0.35f, -0.6f], [0, 0.55f, 0.45f, 0, -0.6f] },
        { "one value, then nothing for 0.2 s", new ModifierCoolDown(), 0.1f, [1, 1, 1, 1], [1, 0, 0, 1] },
        { "an interruption after each second", new ModifierDebounce(), 0.25f, [1, 1, 1, 1, 1], [1, 1, 1, 0, 1] },
        { "the furthest point counts until the other side", new ModifierIgnoreReturn(), 0.1f, [0.4f, 0.9f, 0.5f, -0.2f, -0.1f, 0], [0.4f, 0.9f, 0.9f, -0.2f, -0.2f, 0] },
        { "one value for each side", With(new ModifierSetDelta(), "m_newDelta", 1f), 0.1f, [0.3f, -0.3f, 0], [1, -0.3f, 0] },
        { "the curve keeps the sign", With(new ModifierCurve(), "m_curve", s_quarter), 0.1f, [0.5f, -0.5f, 0], [0.25f, -0.25f, -0.125f] },
        { "nothing below the least value", With(new ModifierClampGreaterThan(), "m_minimum", 0.2f), 0.1f, [0.1f, 0.3f], [0.2f, 0.3f] },
    };

    [Theory]
    [MemberData(nameof(Sequences))]
    public void Values_come_out_as_the_modifier_makes_them(string what, InputModifier modifier, float seconds, float[] given, float[] expected)
    {
        float[] got = [.. given.Select(value => modifier.Modify(value, seconds, GameInput.Left))];
        Assert.True(got.Zip(expected, (a, b) => Math.Abs(a - b)).All(difference => difference < 1e-5f), $"{what}: {string.Join(' ', got)}");
    }

    [Fact]
    public void A_held_key_repeats_faster_and_faster()
    {
        using var host = new GameHost();
        var repeat = new ModifierRepeat();
        var fired = new List<double>();
        for (int i = 0; i <= 80; i++)
        {
            host.RunFrame(1 / 60.0);
            if (repeat.Modify(1, 1 / 60f, GameInput.Left) == 1)
            {
                fired.Add(i / 60.0);
            }
        }
        Assert.Equal([0, 0.38, 0.62, 0.78, 0.9, 1, 1.1], fired.Take(7).Select(time => Math.Round(time, 2)), (a, b) => Math.Abs(a - b) < 0.035);
    }

    [Fact]
    public void A_value_beyond_the_criterion_presses_an_input_of_its_own()
    {
        var trigger = With(With(new ModifierTriggerInputOnCriteria(), "m_criteriaValue", 0.8f), "m_gameInputToTrigger", GameInput.Fire);
        var heard = new List<string>();
        trigger.ButtonDownHandlers += (_, input, _, _) => heard.Add("down " + input.GetString());
        trigger.ButtonUpHandlers += (_, input, _, _) => heard.Add("up " + input.GetString());
        foreach (float value in new[] { 0.5f, 0.9f, 0.95f, 0.7f })
        {
            Assert.Equal(value, trigger.Modify(value, 0.1f));
        }
        Assert.Equal(["down Fire", "down Fire", "up Fire"], heard);
    }

    /// <summary>Sets a field as content files do.</summary>
    private static T With<T>(T modifier, string field, object value) where T : InputModifier
    {
        typeof(T).GetField(field, BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(modifier, value);
        return modifier;
    }
}
