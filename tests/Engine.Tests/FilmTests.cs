using System.Xml.Linq;
using SkiaSharp;

namespace Engine.Tests;

/// <summary>Watches films on a white interface that stands still otherwise.</summary>
public sealed class FilmTests : IDisposable
{
    private const int Size = 64;
    private const double Frame = 0.02;

    /// <summary>So many frames take seconds: enough for the threads that unpack, however busy they are.</summary>
    private const int Long = 10000;

    private readonly GameHost m_host = new();
    private readonly Window m_window = new("test", Size, Size, offscreen: true);
    private readonly SceneRenderer m_renderer;
    private readonly CanvasRenderer m_canvases;
    private readonly string m_file = Path.GetTempFileName();
    private readonly VideoPlayer m_player;

    /// <summary>Whether each frame is drawn, as the game does it where a camera sees something. Otherwise it draws what has changed.</summary>
    private bool m_drawsAlways = true;

    public FilmTests()
    {
        m_renderer = new SceneRenderer(m_window.Gl, m_window.IsSoftware);
        m_canvases = new CanvasRenderer(m_window.Gl, keepsPicture: true);
        new SceneReader("test", _ => null).Read(XElement.Parse("<Scene><Object><Canvas/><Object rect='fill'><Image/></Object><Object rect='fill'><VideoPlayer/></Object></Object></Scene>"));
        m_player = Scenes.FindComponent<VideoPlayer>()!;
    }

    public void Dispose()
    {
        m_host.Dispose();
        m_renderer.Dispose();
        m_window.Dispose();
        File.Delete(m_file);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_film_runs_over_and_over_and_begins_anew_when_it_is_switched_on(bool drawsAlways)
    {
        m_drawsAlways = drawsAlways;
        Show(Film(SKColors.Red, SKColors.Lime, SKColors.Blue));
        Assert.Equal("r", See(1));
        Assert.Equal("r", See(2, frames: 3));                               // the first picture, too, stays for its time
        Assert.Equal("rgbrgbrg", See(8));
        m_player.Enabled = false;
        Assert.Equal("w", See(1, frames: 40));
        m_player.Enabled = true;
        Assert.Equal("rgb", See(3));
        EngineObject.DestroyImmediate(EngineObject.Instantiate(m_player.SceneObject, m_player.Transform.Parent));
        Assert.Contains("rgb", See(5), StringComparison.Ordinal);
        m_player.Clip = null;
        Assert.Equal("w", See(1, frames: 40));
    }

    [Theory]
    [InlineData("nothing")]
    [InlineData("noise")]
    [InlineData("one picture")]
    [InlineData("a film's beginning")]
    public void What_is_no_film_leaves_what_lies_below(string kind)
    {
        byte[] film = Film(SKColors.Red, SKColors.Lime, SKColors.Blue), noise = new byte[3000];
        new Random(1).NextBytes(noise);
        Show(kind switch { "nothing" => [], "noise" => noise, "one picture" => Film(SKColors.Red), _ => film[..60] });
        Assert.Equal(("w", false), (See(1, frames: 40), m_player.IsShowing));
    }

    private void Show(byte[] film)
    {
        File.WriteAllBytes(m_file, film);
        m_player.Clip = VideoClip.Find(m_file);
    }

    /// <summary>Each colour of a film that is seen after another: red, green or blue. White is what lies below, if nothing else comes.</summary>
    private string See(int colours, int frames = Long)
    {
        string seen = "";
        for (int i = 0; i < frames && (seen == "w" || seen.Length < colours); i++)
        {
            m_host.RunFrame(Frame);
            Thread.Sleep(1);
            if (!m_drawsAlways && i > 0 && !Canvas.HaveChanged)
            {
                continue;
            }
            m_canvases.Prepare(Size, Size);
            m_renderer.Draw(Size, Size);
            m_canvases.Draw(Size, Size);
            byte[] picture = m_window.ReadPicture();
            char now = (picture[2] > 128, picture[1] > 128, picture[0] > 128) switch
            {
                (true, true, true) => 'w',
                (true, false, false) => 'r',
                (false, true, false) => 'g',
                (false, false, true) => 'b',
                _ => '?',
            };
            seen = seen.EndsWith(now) ? seen : seen == "w" ? $"{now}" : seen + now;
        }
        return seen;
    }

    /// <summary>A tenth of a second of each colour, over black.</summary>
    private static byte[] Film(params SKColor[] colours)
    {
        SKWebpEncoderFrame[] frames = Array.ConvertAll(colours, static colour =>
        {
            var picture = new SKBitmap(16, 16);
            picture.Erase(SKColors.Black);
            picture.Erase(colour, new SKRectI(0, 0, 16, 8));
            return new SKWebpEncoderFrame(picture, TimeSpan.FromSeconds(0.1));
        });
        using SKData film = SKWebpEncoder.EncodeAnimated(frames, SKWebpEncoderOptions.Default)!;
        return film.ToArray();
    }
}
