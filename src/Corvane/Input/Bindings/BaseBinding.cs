using System.Text.Json.Serialization;
using Corvane.Input.Modifiers;

namespace Corvane.Input.Bindings;

/// <summary>One way to produce a game input, and what its value passes through.</summary>
public abstract class BaseBinding
{
    /// <summary>The modifiers that the value passes through, in their order.</summary>
    [JsonIgnore]
    public List<InputModifier> Modifiers { get; set; } = [];

    /// <summary>The names under which the modifiers are saved.</summary>
    public List<string> ModifierNames { get; set; } = [];

    public void SaveModifierName() => ModifierNames = [.. Modifiers.Where(EngineObject.IsAlive).Select(modifier => modifier.Name)];

    /// <summary>Finds the modifiers again by their names, in the order in which a value passes them; a name that is gone drops out.</summary>
    public void LoadModifierByName(IEnumerable<InputModifier> allModifiers) =>
        Modifiers = [.. ModifierNames.SelectMany(name => allModifiers.Where(modifier => modifier.Name == name))];
}
