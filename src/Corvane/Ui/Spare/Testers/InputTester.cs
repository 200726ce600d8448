using System.Globalization;
using Corvane.Input.Mapping;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Testers;

/// <summary>Tells the log and the scene what the game hears of three of its inputs, and if wanted each key and axis as the devices name it.</summary>
public sealed class InputTester : Component
{
    private const int Axes = 28, KeptLines = 12;

    /// <summary>An axis is told again once it has moved so far: sticks tremble.</summary>
    private const float LeastMove = 0.2f;

    private readonly string[] m_axes = [.. Enumerable.Range(1, Axes).Select(static number => string.Create(CultureInfo.InvariantCulture, $"Axis {number}"))];
    private readonly float[] m_toldValues = new float[Axes];

    public bool LogInputs { get; set; }

    /// <summary>The last lines, the newest first.</summary>
    public Bindable<string> Heard { get; } = new("");

    protected override void OnEnable()
    {
        ControlMapping.Subscribe(GameInput.Fire, OnFire, InputTrigger.Up);
        ControlMapping.Subscribe(GameInput.Left, OnSteerLeft, InputTrigger.Down);
        ControlMapping.Subscribe(GameInput.ScrollUp, OnScrollUp, InputTrigger.Down);
        Tell($"Gamepads: {string.Join(", ", Engine.Input.GamepadNames.DefaultIfEmpty("none"))}");
    }

    protected override void OnDisable()
    {
        ControlMapping.Unsubscribe(GameInput.Fire, OnFire);
        ControlMapping.Unsubscribe(GameInput.Left, OnSteerLeft);
        ControlMapping.Unsubscribe(GameInput.ScrollUp, OnScrollUp);
    }

    protected override void Update()
    {
        if (!LogInputs)
        {
            return;
        }
        foreach (KeyCode key in Engine.Input.KeysDown)
        {
            Tell($"Key {key}");
        }
        for (int i = 0; i < Axes; i++)
        {
            float value = Engine.Input.GetAxis(m_axes[i]);
            if (Math.Abs(value - m_toldValues[i]) >= LeastMove)
            {
                m_toldValues[i] = value;
                Tell(string.Create(CultureInfo.InvariantCulture, $"{m_axes[i]} at {value:0.0}"));
            }
        }
    }

    private void OnFire(float value) => Tell("Fire is let go");

    private void OnSteerLeft(float value) => Tell("Left is pressed");

    private void OnScrollUp(float value) => Tell("ScrollUp is pressed");

    private void Tell(string line)
    {
        Log.Message(line, this);
        Heard.Value = string.Join('\n', Heard.Value.Split('\n', StringSplitOptions.RemoveEmptyEntries).Prepend(line).Take(KeptLines));
    }
}
