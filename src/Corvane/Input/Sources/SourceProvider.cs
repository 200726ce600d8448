namespace Corvane.Input.Sources;

/// <summary>The devices that an input monitor reads.</summary>
public sealed class SourceProvider
{
    public IInputPointerSource PointerSource { get; } = new SourceMouse();

    public IInputTouchSource TouchSource { get; } = new SourceTouchScreen();

    public SourceController KeySource { get; } = new();

    public SourceController AxisSource => KeySource;
}
