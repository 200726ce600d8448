using Corvane.Input.Mapping;

namespace Corvane.Input.Navigation;

/// <summary>Tells which kind of device the player uses from now on.</summary>
public sealed class LastInputTypeUpdateEventData(EventSystem eventSystem, InputType newInputType) : BaseEventData(eventSystem)
{
    public InputType NewInputType { get; } = newInputType;
}
