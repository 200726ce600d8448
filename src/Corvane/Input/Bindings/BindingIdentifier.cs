using Corvane.Input.Mapping;

namespace Corvane.Input.Bindings;

/// <summary>A piece of a controller's name, and the kind of device that it gives away.</summary>
public sealed class BindingIdentifier
{
    public string Identifier { get; set; } = "";

    public InputType InputType { get; set; }
}
