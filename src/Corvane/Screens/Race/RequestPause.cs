using Corvane.Input.Mapping;
using Corvane.Race.Net;

namespace Corvane.Screens.Race;

/// <summary>Asks for a break: for the button that does so, and when the gamepad is gone that drives. A race against others does not wait for it.</summary>
public sealed class RequestPause : Component
{
    private readonly RacePausing m_pausing = null!;
    private int m_gamepads;

    public void Pause() => m_pausing.Action_OnGamePause();

    protected override void Update()
    {
        int gamepads = Engine.Input.GamepadNames.Count;
        if (gamepads < m_gamepads && ControlMapping.LastInputType is not (InputType.Keyboard or InputType.Mouse or InputType.Touch) && SessionManager.CurrentSession is { IsLocalConnection: true })
        {
            Pause();
        }
        m_gamepads = gamepads;
    }
}
