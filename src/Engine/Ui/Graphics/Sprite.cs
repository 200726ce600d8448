using SkiaSharp;

namespace Engine;

/// <summary>A picture of the interface. It is drawn at the size that the screen needs, so that it is sharp in every window.</summary>
public sealed class Sprite : EngineObject, IPainter
{
    /// <summary>A drawing that is a little too large serves as well.</summary>
    private const float LargeEnough = 1.15f;

    /// <summary>In so many sizes a sprite is shown at most, as a rule.</summary>
    private const int UsualSizes = 4;

    private static ReadOnlySpan<byte> JpegMark => [0xFF, 0xD8];

    private readonly Action<SKCanvas> m_draw;
    private readonly List<(float Scale, Rect Place)> m_drawn = new(UsualSizes);
    private int m_drawnAfter;
    private Painting? m_ahead;

    private Sprite(Action<SKCanvas> draw, Vector2 size, Vector4 border) => (m_draw, Size, Border, Pivot) = (draw, size, border, size / 2);

    /// <summary>In canvas units.</summary>
    public Vector2 Size { get; }

    /// <summary>What keeps its size when the sprite is stretched: left, bottom, right, top.</summary>
    public Vector4 Border { get; }

    /// <summary>The point on which the picture stands, in its units from the lower left corner: its middle, unless its file has a "data-pivot".</summary>
    public Vector2 Pivot { get; private init; }

    /// <summary>Lets <see cref="Resources"/> find the sprites that the content builder has written.</summary>
    public static void RegisterFolder(string folder) => Resources.Register(name =>
    {
        string file = Path.Combine(folder, name + ".sprite");
        return File.Exists(file) ? Read(file) : null;
    }, unload: true);

    /// <summary>Makes a sprite of a finished picture: red, green, blue and alpha from the top, with colours multiplied by alpha.</summary>
    public static Sprite FromPixels(byte[] pixels, int width, int height)
    {
        var kept = new PackedPixels(pixels, width);
        return new Sprite(
            canvas =>
            {
                using var unpacked = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
                kept.Unpack(unpacked.GetPixelSpan());
                unpacked.SetImmutable();
                using SKImage image = SKImage.FromBitmap(unpacked);
                canvas.DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            },
            new Vector2(width, height),
            default);
    }

    /// <summary>Makes a sprite of what is drawn now; it is repeated at every size that the screen needs.</summary>
    public static Sprite FromDrawing(Vector2 size, Action<SKCanvas> draw)
    {
        using var recorder = new SKPictureRecorder();
        draw(recorder.BeginRecording(new SKRect(0, 0, size.X, size.Y)));
        SKPicture picture = recorder.EndRecording();
        return new Sprite(canvas => canvas.DrawPicture(picture), size, default);
    }

    /// <summary>Begins to draw the sprite, so many pixels high, for whoever needs it soon.</summary>
    public void DrawAhead(float height) => m_ahead = BeginToPaint(height / Size.Y);

    /// <summary>The place in the atlas where the sprite is drawn at least this large, from its lower left corner.</summary>
    public Rect Draw(float pixelsPerUnit)
    {
        if (m_drawnAfter != Atlas.Sprites.Restarts)
        {
            m_drawn.Clear();
        }
        foreach ((float scale, Rect place) in m_drawn)
        {
            if (Fits(scale, pixelsPerUnit))
            {
                return place;
            }
        }
        Rect made = DrawAnew(pixelsPerUnit);
        if (m_drawnAfter != Atlas.Sprites.Restarts)
        {
            m_drawn.Clear();                                                // drawing it was too much for the atlas
            m_drawnAfter = Atlas.Sprites.Restarts;
        }
        m_drawn.Add((pixelsPerUnit, made));
        return made;
    }

    internal static Sprite Read(string file)
    {
        using var reader = new BinaryReader(File.OpenRead(file));
        var size = new Vector2(reader.ReadSingle(), reader.ReadSingle());
        var border = new Vector4(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
        var pivot = new Vector2(reader.ReadSingle(), reader.ReadSingle());
        byte[] content = reader.ReadBytes((int)(reader.BaseStream.Length - reader.BaseStream.Position));
        return new Sprite(ReadDrawing(content), size, border) { Name = Path.GetFileNameWithoutExtension(file), Pivot = pivot };
    }

    /// <summary>A photo is unpacked each time it is drawn, which is seldom; anything else is a list of shapes.</summary>
    private static Action<SKCanvas> ReadDrawing(byte[] content)
    {
        if (content.AsSpan().StartsWith(JpegMark))
        {
            return canvas =>
            {
                using SKImage photo = SKImage.FromEncodedData(content);
                canvas.DrawImage(photo, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            };
        }
        SKPicture picture = SKPicture.Deserialize(new MemoryStream(content));
        return canvas => canvas.DrawPicture(picture);
    }

    private static bool Fits(float scale, float needed) => scale >= needed * 0.999f && scale <= needed * LargeEnough;

    private Rect DrawAnew(float scale)
    {
        Painting painting = m_ahead is { } ahead && Fits(ahead.Scale, scale) ? ahead : BeginToPaint(scale);
        m_ahead = null;
        return Atlas.Sprites.Add(painting.Width, painting.Height, painting.Picture);
    }

    /// <summary>A page that opens shows many sprites for the first time: they are painted side by side while the frame goes on.</summary>
    private Painting BeginToPaint(float scale)
    {
        (int mostWidth, int mostHeight) = Atlas.Sprites.Largest;
        int width = Math.Clamp((int)MathF.Ceiling(Size.X * scale), 1, mostWidth), height = Math.Clamp((int)MathF.Ceiling(Size.Y * scale), 1, mostHeight);
        return new Painting(scale, width, height, AtlasPicture.Begin(this, width, height));
    }

    SKBitmap IPainter.Paint(int width, int height)
    {
        var picture = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(picture);
        canvas.Clear();
        canvas.Scale(width / Size.X, height / Size.Y);
        m_draw(canvas);
        return picture;
    }

    private readonly record struct Painting(float Scale, int Width, int Height, AtlasPicture Picture);
}
