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

    private IEnumerable<BaseBinding> All() => [.. ButtonBindings, .. AxisBindings, .. SwipeBindings, .. VectorisedBindings, FixedBindings];
}
