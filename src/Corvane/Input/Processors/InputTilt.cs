/*
 * Copies the tilt of the touch source into Tilt at each Update; Initialise must come first, and
 * Shutdown leaves the last value.
 */
using Corvane.Input.Sources;

namespace Corvane.Input.Processors;

/// <summary>How the device is held.</summary>
public sealed class InputTilt
{
    private IInputTouchSource? m_inputTouchSource;

    public Vector3 Tilt { get; private set; }

    public void Initialise(IInputTouchSource source) => m_inputTouchSource = source;

    public void Shutdown() => m_inputTouchSource = null;

    public void Update() => Tilt = m_inputTouchSource!.GetTilt();
}
