using System.Diagnostics;

namespace Corvane.App;

/// <summary>The game with a picture: a host whose frames are drawn into a window, or into memory.</summary>
public sealed class GameWindow : IDisposable
{
    private const double LongestFrame = 0.1;

    private readonly Window m_window;
    private readonly SceneRenderer m_scene;
    private readonly CanvasRenderer m_canvases;
    private readonly PictureRow m_row;
    private bool m_isDrawn;

    /// <param name="width">In pixels, as the height. Where these are small and a card draws, it has more of them.</param>
    /// <param name="height">The player can change both.</param>
    /// <param name="offscreen">Nobody sees the picture, and no display is needed.</param>
    /// <param name="makeFirst">Makes what is shown at once, before everything that the world is drawn with.</param>
    public GameWindow(int width, int height, bool offscreen = false, Action? makeFirst = null)
    {
        m_window = new Window("Corvane", width, height, offscreen);
        m_canvases = new CanvasRenderer(m_window.Gl, keepsPicture: m_window.IsSoftware);
        if (makeFirst is not null)
        {
            makeFirst();
            Canvas.FitAll();
            (width, height) = m_window.Size;
            m_canvases.Draw(width, height);
            m_window.Present();
        }
        m_scene = new SceneRenderer(m_window.Gl, m_window.IsSoftware);
        m_row = new PictureRow(m_window.Gl);
        Host.On(FrameStep.Draw, Draw);
    }

    public GameHost Host { get; } = new();

    public Window Window => m_window;

    /// <summary>Whether frames are drawn; without it the game runs many times as fast.</summary>
    public bool IsDrawing { get; set; } = true;

    /// <summary>Triangles of the world in the last picture.</summary>
    public int DrawnTriangles => m_scene.DrawnTriangles;

    /// <summary>How long the last frame waited for the picture before to be finished, and how long it drew the world and the interface.</summary>
    public (TimeSpan Wait, TimeSpan World, TimeSpan Interface) DrawTimes { get; private set; }

    /// <summary>Times the card's work on each picture, for developers; nothing does without it.</summary>
    public CardClock? CardClock { get; set; }

    public void Dispose()
    {
        Host.Dispose();
        m_row.Dispose();
        m_scene.Dispose();
        m_window.Dispose();
    }

    /// <summary>Runs the game until it quits. A picture is shown only when the next one is due, so that the game runs while the card still draws.</summary>
    public void Run()
    {
        var clock = Stopwatch.StartNew();
        TimeSpan last = default;
        Host.Run(() =>
        {
            TimeSpan now = clock.Elapsed, frame = now - last;
            last = now;
            return frame.TotalSeconds;
        }, LongestFrame);
    }

    private void Draw()
    {
        if (!IsDrawing)
        {
            return;
        }
        long start = Stopwatch.GetTimestamp();
        if (m_isDrawn)
        {
            m_window.Present();
        }
        else
        {
            m_window.Rest();
        }
        long presented = Stopwatch.GetTimestamp();
        (int width, int height) = m_window.Size;
        m_isDrawn = Camera.All.Count > 0 || Canvas.HaveChanged || m_row.IsInUse;
        if (!m_isDrawn)                                                     // the picture before is still right
        {
            DrawTimes = (Stopwatch.GetElapsedTime(start, presented), default, default);
            return;
        }
        m_canvases.Prepare(width, height);
        CardClock?.Begin();
        m_scene.Draw(width, height);
        long drawn = Stopwatch.GetTimestamp();
        m_canvases.Draw(width, height);
        m_row.Draw(width, height);
        CardClock?.End();
        m_window.Gl.Flush();
        DrawTimes = (Stopwatch.GetElapsedTime(start, presented), Stopwatch.GetElapsedTime(presented, drawn), Stopwatch.GetElapsedTime(drawn));
    }
}
