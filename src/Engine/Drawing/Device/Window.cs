using SDL;
using Silk.NET.OpenGL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine;

/// <summary>The game's window, or a picture in memory when there is no display, with what draws into it.</summary>
public sealed unsafe class Window : IDisposable
{
    private const ulong Second = 1_000_000_000;

    /// <summary>Pictures a second on a display that does not set the pace.</summary>
    private const int UsualFrameRate = 60;

    /// <summary>Points a pixel is computed from, with a graphics card.</summary>
    private const int Samples = 4;

    /// <summary>The share of the display that a window takes at most when it opens larger: it has a frame, too.</summary>
    private const float MostOfDisplay = 0.9f;

    private const int IconSize = 128;

    private SDL_Window* m_window;
    private SDL_GLContextState* m_context;
    private readonly bool m_isOffscreen;
    private bool m_waitsForDisplay;
    private ulong m_presented;

    /// <summary>Opens the window. Offscreen it needs no display.</summary>
    public Window(string title, int width, int height, bool offscreen = false)
    {
        NativeMemory.KeepLittle();
        SkiaSharp.SKGraphics.SetResourceCacheTotalByteLimit(0);            // what it unpacks is drawn into the atlas once
        m_isOffscreen = offscreen;
        if (offscreen)
        {
            SDL_SetHint("SDL_VIDEO_DRIVER"u8, "offscreen"u8);
        }
        Check(SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO));
        if (offscreen || !MayHaveCard() || !Open(title, width, height, Samples) || IsSoftware)
        {
            // without a card, smooth edges would cost three times the time
            Close();
            Check(Open(title, width, height, samples: 0));
        }
        m_waitsForDisplay = !offscreen && SDL_GL_SetSwapInterval(1);
        if (offscreen)
        {
            Screen.SetSize(width, height);
        }
        else
        {
            SDL_SetWindowMinimumSize(m_window, 640, 360);
            Screen.Attach(m_window);
        }
    }

    public GL Gl { get; private set; } = null!;

    /// <summary>Whether the picture is computed without a graphics card.</summary>
    public bool IsSoftware { get; private set; }

    /// <summary>The size of the picture in pixels.</summary>
    public (int Width, int Height) Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(m_window, &width, &height);
            return (Math.Max(1, width), Math.Max(1, height));
        }
    }

    /// <summary>Gives the window a picture for lists of windows. On Windows it has that of the program's file.</summary>
    public void SetIcon(Sprite? picture)
    {
        if (picture == null || OperatingSystem.IsWindows())
        {
            return;
        }
        using SKBitmap pixels = ((IPainter)picture).Paint(IconSize, IconSize);
        SDL_Surface* surface = SDL_CreateSurfaceFrom(IconSize, IconSize, SDL_PIXELFORMAT_RGBA32, pixels.GetPixels(), pixels.RowBytes);
        SDL_SetWindowIcon(m_window, surface);
        SDL_DestroySurface(surface);
    }

    /// <summary>Shows what was drawn. Drawing may go on until this returns, so it comes as late as possible. Offscreen it only waits for the drawing.</summary>
    public void Present()
    {
        if (m_isOffscreen)
        {
            Gl.Finish();
            return;
        }
        if (m_waitsForDisplay != Quality.WaitsForDisplay)
        {
            m_waitsForDisplay = SDL_GL_SetSwapInterval(Quality.WaitsForDisplay ? 1 : 0) && Quality.WaitsForDisplay;
        }
        SDL_GL_SwapWindow(m_window);
        WaitUntilDue(ShortestFrame());
    }

    /// <summary>Lets a frame pass in which nothing new is to be seen.</summary>
    public void Rest()
    {
        if (!m_isOffscreen)
        {
            WaitUntilDue(Math.Max(ShortestFrame(), Second / UsualFrameRate));
        }
    }

    /// <summary>The picture as it is now, four bytes a pixel (blue, green, red, alpha), from the top.</summary>
    public byte[] ReadPicture()
    {
        (int width, int height) = Size;
        var pixels = new byte[width * height * 4];
        fixed (byte* target = pixels)
        {
            Gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Bgra, PixelType.UnsignedByte, target);
        }
        for (int top = 0, bottom = height - 1; top < bottom; top++, bottom--)
        {
            Span<byte> a = pixels.AsSpan(top * width * 4, width * 4), b = pixels.AsSpan(bottom * width * 4, width * 4);
            byte[] row = a.ToArray();
            b.CopyTo(a);
            row.CopyTo(b);
        }
        return pixels;
    }

    public void Dispose()
    {
        Close();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private void WaitUntilDue(ulong nanoseconds)
    {
        ulong now = SDL_GetTicksNS(), next = m_presented + nanoseconds;
        if (now < next)
        {
            SDL_DelayPrecise(next - now);
        }
        m_presented = SDL_GetTicksNS();
    }

    /// <summary>Nanoseconds between two pictures at least.</summary>
    private ulong ShortestFrame()
    {
        int rate = Quality.TargetFrameRate > 0 ? Quality.TargetFrameRate : m_waitsForDisplay ? 0 : UsualFrameRate;
        return rate > 0 ? Second / (ulong)rate : 0;
    }

    private bool Open(string title, int width, int height, int samples)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, 1);            // core
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_MULTISAMPLEBUFFERS, samples > 0 ? 1 : 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_MULTISAMPLESAMPLES, samples);
        SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE;
        if (samples > 0)                                                    // without a card, all the pixels of a fine display would cost four times the time
        {
            flags |= SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
            float scale = ScaleFor(width, height);
            (width, height) = ((int)MathF.Round(width * scale), (int)MathF.Round(height * scale));
        }
        m_window = SDL_CreateWindow(title, width, height, flags);
        m_context = m_window == null ? null : SDL_GL_CreateContext(m_window);
        if (m_context == null)
        {
            return false;
        }
        Gl = GL.GetApi(name => (nint)SDL_GL_GetProcAddress(name));
        IsSoftware = IsSoftwareRenderer(Gl.GetStringS(StringName.Renderer) ?? "");
        return true;
    }

    /// <summary>Windows and X measure windows in pixels, however small these are: there it opens as much larger as the player has everything shown, if there is room.</summary>
    private static float ScaleFor(int width, int height)
    {
        SDL_DisplayID display = SDL_GetPrimaryDisplay();
        SDL_Rect room;
        return SDL_GetDisplayUsableBounds(display, &room)
            ? Math.Clamp(SDL_GetDisplayContentScale(display), 1, Math.Max(1, MostOfDisplay * Math.Min((float)room.w / width, (float)room.h / height)))
            : 1;
    }

    private void Close()
    {
        if (m_context != null)
        {
            SDL_GL_DestroyContext(m_context);
        }
        if (m_window != null)
        {
            SDL_DestroyWindow(m_window);
        }
        m_context = null;
        m_window = null;
    }

    /// <summary>Whether it is worth trying. Opening a window twice takes a third of a second where there is no card.</summary>
    private static bool MayHaveCard() => !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri");

    private static void Check(bool succeeded)
    {
        if (!succeeded)
        {
            throw new InvalidOperationException($"The window cannot be opened: {SDL_GetError()?.TrimEnd('.')}. The game needs a screen and OpenGL 3.3: install the latest driver of your graphics card, then start the game again.");
        }
    }

    private static bool IsSoftwareRenderer(string name) =>
        Array.Exists(["llvmpipe", "softpipe", "SwiftShader", "GDI Generic", "Microsoft Basic Render"], part => name.Contains(part, StringComparison.OrdinalIgnoreCase));
}
