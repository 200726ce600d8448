using Corvane.Input.Modifiers;
using Tarvo.Enums;

namespace Corvane.Input.Bindings;

/// <summary>Everything that produces one game input on one kind of device.</summary>
public sealed class BindingData
{
    public GameInput GameInput { get; set; }

    public List<ButtonBinding> ButtonBindings { get; set; } = [];

    public List<AxisBinding> AxisBindings { get; set; } = [];

    public List<SwipeBinding> SwipeBindings { get; set; } = [];

    public List<VectorisedBinding> VectorisedBindings { get; set; } = [];

    public FixedBindings FixedBindings { get; set; } = new();

    public void SaveModifierNames()
    {
        foreach (BaseBinding binding in All())
        {
            binding.SaveModifierName();
        }
    }

    public void LoadModifiersByName(IEnumerable<InputModifier> allModifiers)
    {
        foreach (BaseBinding binding in All())
        {
            binding.LoadModifierByName(allModifiers);
        }
    }

    /// <summary>Earlier versions have saved what a value passes in another order than that in which the game's own controls have it.</summary>
    public void TakeOrderOf(BindingData usual)
    {
        foreach (BaseBinding binding in All().Where(one => one.Modifiers.Count > 1))
        {
            binding.Modifiers = usual.All().FirstOrDefault(one => one.Modifiers.ToHashSet().SetEquals(binding.Modifiers)) is { } same ? [.. same.Modifiers] : binding.Modifiers;
        }
    }

    private IEnumerable<BaseBinding> All() => [.. ButtonBindings, .. AxisBindings, .. SwipeBindings, .. VectorisedBindings, FixedBindings];
}
