using Corvane.App;

namespace Corvane.Tests;

/// <summary>The game without a race, with devices that a test moves.</summary>
internal sealed class InputRig : IDisposable
{
    private readonly GameHost m_host = new();

    public InputRig(bool menus = false, bool saves = false)
    {
        Game.Load(menus, saves);
        DeviceInput.Connect(m_host, 1280, 720);
        Frames(2);
    }

    public void Dispose() => m_host.Dispose();

    /// <summary>Presses a key and lets it go.</summary>
    public void Press(KeyCode key)
    {
        DeviceInput.Key(key, true);
        Frames(1);
        DeviceInput.Key(key, false);
        Frames(1);
    }

    public void Frames(int count)
    {
        for (; count > 0; count--)
        {
            m_host.RunFrame(1 / 60.0);
        }
    }
}
