namespace Corvane.Input.Processors;

/// <summary>A source of axis events.</summary>
public interface IInputAxis
{
    /// <summary>Comes when an axis leaves its rest.</summary>
    event ButtonHandler? AxisStartHandlers;

    /// <summary>Comes each further frame while the axis is out of its rest.</summary>
    event ButtonHandler? AxisHandlers;

    event ButtonHandler? AxisEndHandlers;
}
