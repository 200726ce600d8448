namespace Corvane.Input;

/// <summary>Tells which kind of device the player uses from now on.</summary>
public sealed class LastInputTypeUpdateEventData(EventSystem eventSystem, InputType newInputType) : BaseEventData(eventSystem)
{
    public InputType NewInputType { get; } = newInputType;
}
