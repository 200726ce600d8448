namespace Corvane.App;

/// <summary>The game with a picture: a host whose frames are drawn into a window, or into memory.</summary>
public sealed class GameWindow : IDisposable
{
    private readonly Window m_window;
    private readonly SceneRenderer m_scene;
    private readonly CanvasRenderer m_canvases;

    public GameWindow(int width, int height, bool offscreen = false)
    {
        m_window = new Window("Corvane", width, height, offscreen);
        m_scene = new SceneRenderer(m_window.Gl);
        m_canvases = new CanvasRenderer(m_window.Gl);
        Host.On(FrameStep.Draw, Draw);
        Screen.SetSize(width, height);
    }

    public GameHost Host { get; } = new();

    public Window Window => m_window;

    /// <summary>Whether frames are drawn; without it the game runs many times as fast.</summary>
    public bool IsDrawing { get; set; } = true;

    /// <summary>Triangles of the world in the last picture.</summary>
    public int DrawnTriangles => m_scene.DrawnTriangles;

    public void Dispose()
    {
        Host.Dispose();
        m_canvases.Dispose();
        m_scene.Dispose();
        m_window.Dispose();
    }

    private void Draw()
    {
        if (!IsDrawing)
        {
            return;
        }
        (int width, int height) = m_window.Size;
        m_scene.Draw(width, height);
        m_canvases.Draw(width, height);
    }
}
