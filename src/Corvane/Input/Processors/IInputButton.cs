namespace Corvane.Input.Processors;

/// <summary>A source of button events.</summary>
public interface IInputButton
{
    /// <summary>Comes each frame while the button is held.</summary>
    event ButtonHandler? ButtonHandlers;

    event ButtonHandler? ButtonDownHandlers;

    event ButtonHandler? ButtonUpHandlers;
}
