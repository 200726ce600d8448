using Corvane.Race;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Developer;

/// <summary>The keys that developers have together with Ctrl.</summary>
public sealed class DebugButtonMapping : Component
{
    private const float SlowestTime = 0.25f, FastestTime = 8;

    private readonly (KeyCode Key, Action Do)[] m_mappings;
    private readonly QXProfilerConsole m_console = null!;

    public DebugButtonMapping() => m_mappings =
    [
        (KeyCode.Tab, () => m_console.Action_Toggle()),
        (KeyCode.Semicolon, QXLogConsole.ConsoleToggle),
        (KeyCode.P, static () => DialogSystem.Instance.ShowPage(DialogPageIdentifier.debuging)),
        (KeyCode.Digit1, static () => SetTime(1)),
        (KeyCode.Digit2, static () => SetTime(2)),
        (KeyCode.Digit3, static () => SetTime(3)),
        (KeyCode.Equals, static () => SetTime(TimeScaler.System * 2)),
        (KeyCode.Minus, static () => SetTime(TimeScaler.System / 2)),
        (KeyCode.F5, static () => AppFlow.Instance.OrNull()?.ReloadApp()),
        (KeyCode.E, LeaveRace),
    ];

    protected override void Update()
    {
        PressKeys();
        if (SessionManager.CurrentSession is { IsLocalConnection: false } && TimeScaler.System != 1)
        {
            TimeScaler.System = 1;                      // others race by the same clock
        }
    }

    private void PressKeys()
    {
        if (!Engine.Input.GetKey(KeyCode.LeftControl) && !Engine.Input.GetKey(KeyCode.RightControl))
        {
            return;
        }
        foreach ((KeyCode key, Action act) in m_mappings)
        {
            if (Engine.Input.GetKeyDown(key))
            {
                act();
            }
        }
    }

    private static void SetTime(float speed) => TimeScaler.System = Math.Clamp(speed, SlowestTime, FastestTime);

    private static void LeaveRace()
    {
        if (RaceScene.IsOn)
        {
            GameFlow.Instance!.LeaveRace();
        }
    }
}
