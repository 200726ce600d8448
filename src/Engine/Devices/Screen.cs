using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The picture's size, and how large that is for the eye.</summary>
public static unsafe class Screen
{
    /// <summary>What monitors have when they do not say.</summary>
    private const float UsualDpi = 96;

    private static SDL_Window* s_window;

    /// <summary>Width in pixels.</summary>
    public static int Width { get; private set; } = 1280;

    /// <summary>Height in pixels.</summary>
    public static int Height { get; private set; } = 720;

    /// <summary>The part of the picture, in pixels, that nothing covers, such as the rounded corners and cameras of some displays.</summary>
    public static Rect SafeArea
    {
        get;
        private set
        {
            if (field != value)
            {
                field = value;
                SafeAreaChanged?.Invoke();
            }
        }
    } = new(0, 0, 1280, 720);

    public static event Action? SafeAreaChanged;

    /// <summary>Pixels an inch.</summary>
    public static float Dpi { get; private set; } = UsualDpi;

    /// <summary>Pictures that the display shows in a second; 0 where it does not say.</summary>
    public static float RefreshRate
    {
        get
        {
            SDL_DisplayMode* mode = s_window == null ? null : SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(s_window));
            return mode == null ? 0 : mode->refresh_rate;
        }
    }

    public static ScreenOrientation Orientation => ScreenOrientation.LandscapeLeft;

    /// <summary>Pixels in a unit of the window's own measure, in which the mouse is told.</summary>
    internal static float Density { get; private set; } = 1;

    /// <summary>Whether the display stays on when nobody touches anything; a gamepad does not count as touching for every system.</summary>
    public static bool StaysAwake
    {
        get;
        set
        {
            field = value;
            if (s_window != null)
            {
                _ = value ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
            }
        }
    }

    /// <summary>Says which window the game is seen in.</summary>
    public static void Attach(SDL_Window* window)
    {
        s_window = window;
        StaysAwake = false;
        Refresh();
    }

    /// <summary>Sets the size for a picture without a window. Nothing covers it unless a safe area is given.</summary>
    public static void SetSize(int width, int height, float dpi = UsualDpi, Rect? safeArea = null)
    {
        s_window = null;
        (Width, Height, Dpi, Density) = (width, height, dpi, 1);
        SafeArea = safeArea ?? new Rect(0, 0, width, height);
    }

    /// <summary>Whether the game fills the whole display. Without a window it never does.</summary>
    public static bool IsFullscreen
    {
        get => s_window != null && (SDL_GetWindowFlags(s_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set
        {
            if (s_window != null && value != IsFullscreen)
            {
                SDL_SetWindowFullscreen(s_window, value);
            }
        }
    }

    /// <summary>Has the system turn key presses into text, with whatever keyboard or aids the player uses, or ends that.</summary>
    internal static void ListenForText(bool listens)
    {
        if (s_window != null)
        {
            _ = listens ? SDL_StartTextInput(s_window) : SDL_StopTextInput(s_window);
        }
    }

    /// <summary>Puts the mouse's pointer there, counted in pixels from the lower left corner.</summary>
    internal static void PlacePointer(Vector2 place)
    {
        if (s_window != null)
        {
            SDL_WarpMouseInWindow(s_window, place.X / Density, (Height - place.Y) / Density);
        }
    }

    /// <summary>Asks the window for its size.</summary>
    internal static void Refresh()
    {
        int width, height;
        if (s_window == null || !SDL_GetWindowSizeInPixels(s_window, &width, &height) || width <= 0 || height <= 0)
        {
            return;
        }
        (Width, Height) = (width, height);
        float scale = SDL_GetWindowDisplayScale(s_window), density = SDL_GetWindowPixelDensity(s_window);
        Dpi = UsualDpi * (scale > 0 ? scale : 1);
        Density = density > 0 ? density : 1;
        SDL_Rect safe;
        SafeArea = SDL_GetWindowSafeArea(s_window, &safe) ? PixelsOf(safe) : new Rect(0, 0, width, height);
    }

    /// <summary>A pixel that lies in a part of the window only by half counts as a part of it.</summary>
    private static Rect PixelsOf(SDL_Rect part) => Rect.Between(
        new Vector2(MathF.Floor(part.x * Density), Height - Math.Min(Height, MathF.Ceiling((part.y + part.h) * Density))),
        new Vector2(Math.Min(Width, MathF.Ceiling((part.x + part.w) * Density)), Height - MathF.Floor(part.y * Density)));
}
