using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Shows the pictures of a film one after the other, over and over, with their first row below. Each is unpacked on another thread once the card
/// has the one before, so a film that is not drawn stands still and costs nothing.
/// </summary>
internal sealed unsafe class VideoTexture : Texture
{
    /// <summary>In pixels. Not every card takes more.</summary>
    private const int LongestSide = 4096;

    private readonly SKCodec m_codec;
    private readonly SKCodecFrameInfo[] m_frames;
    private readonly byte[] m_pixels;

    /// <summary>The picture that comes next, when, and whether it could be unpacked. Until that is known, codec and pixels belong to the other thread.</summary>
    private int m_frame;
    private double m_due = double.NegativeInfinity;
    private Task<bool> m_next;

    private VideoTexture(SKCodec codec)
        : base(codec.Info.Width, codec.Info.Height)
    {
        (m_codec, m_frames, m_pixels) = (codec, codec.FrameInfo, new byte[Width * Height * 4]);
        m_next = Task.Run(Unpack);
    }

    /// <summary>Whether a first picture is there.</summary>
    public bool HasBegun { get; private set; }

    /// <summary>Whether the next time that the texture is drawn it looks different. A film that is damaged further on stops there.</summary>
    public bool IsNextDue => m_next is { IsCompletedSuccessfully: true, Result: true } && Time.UnscaledNow >= m_due;

    /// <summary>Null when the file is no film, but damaged or a single picture.</summary>
    public static VideoTexture? Open(ReadOnlySpan<byte> file)
    {
        using SKData data = SKData.CreateCopy(file);
        SKCodec? codec = SKCodec.Create(data);
        if (codec is { FrameCount: > 1, Info: { Width: <= LongestSide, Height: <= LongestSide } })
        {
            return new VideoTexture(codec);
        }
        codec?.Dispose();
        return null;
    }

    internal override void DestroyNow()
    {
        m_next.Wait();                                                      // a picture takes a millisecond or two
        m_codec.Dispose();
        base.DestroyNow();
    }

    /// <summary>Nothing is seen until the first picture is there. At its edges a film does not blend with its opposite side.</summary>
    private protected override void Fill(GL gl)
    {
        SetPixels(gl, new byte[m_pixels.Length]);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
    }

    private protected override void Renew(GL gl)
    {
        if (!IsNextDue)
        {
            return;
        }
        SetPixels(gl, m_pixels);
        HasBegun = true;
        double duration = m_frames[m_frame].Duration / 1000.0, late = Time.UnscaledNow - m_due;
        m_due = (late < duration ? m_due : Time.UnscaledNow) + duration;    // a little is made up for, a break is not
        m_frame = (m_frame + 1) % m_frames.Length;
        m_next = Task.Run(Unpack);
    }

    /// <summary>Most pictures hold only what differs from the one before, which is still there.</summary>
    private bool Unpack()
    {
        var info = new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        fixed (byte* start = m_pixels)
        {
            return m_codec.GetPixels(info, (nint)start, info.RowBytes, new SKCodecOptions(m_frame, m_frame - 1)) == SKCodecResult.Success;
        }
    }
}
