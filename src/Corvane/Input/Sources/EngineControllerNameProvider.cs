namespace Corvane.Input.Sources;

/// <summary>The gamepads that the engine sees.</summary>
public sealed class EngineControllerNameProvider(float pollingPeriod) : BaseControllerProvider(pollingPeriod)
{
    public override IReadOnlyList<string> GetControllerNames() => Engine.Input.GamepadNames;
}
