using Tarvo.Enums;

namespace Corvane.Input.Modifiers;

/// <summary>Changes the value of an input on its way to the hub. Bindings share modifiers, and with them what these remember.</summary>
public abstract class InputModifier : DataAsset
{
    /// <summary>Whether a combined input applies the modifier to each of its components or to the whole vector.</summary>
    public enum InputModifierType { Float, Vector3 }

    public InputModifierType ModifierType { get; set; }

    public abstract float Modify(float value, float deltaTime);

    /// <summary>Modifiers that remember something keep it apart for each game input here.</summary>
    public virtual float Modify(float value, float deltaTime, GameInput gameInput) => Modify(value, deltaTime);

    public virtual Vector3 Modify(Vector3 value, float deltaTime) => value;

    /// <summary>Comes when the axis of a binding has returned to rest.</summary>
    public virtual void Reset() { }

    /// <summary>Passes a value through a chain of modifiers.</summary>
    internal static float Apply(List<InputModifier>? chain, float value, float deltaTime, GameInput gameInput)
    {
        for (int i = 0; i < (chain?.Count ?? 0); i++)
        {
            value = chain![i].Modify(value, deltaTime, gameInput);
        }
        return value;
    }
}
