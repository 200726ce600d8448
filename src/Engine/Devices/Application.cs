using System.Globalization;
using System.Reflection;
using static SDL.SDL3;

namespace Engine;

/// <summary>The program as the system around it sees it.</summary>
public static class Application
{
    /// <summary>Comes when the system is short of memory.</summary>
    public static event Action? LowMemory;

    /// <summary>The version that the game was built as.</summary>
    public static string Version { get; } = Assembly.GetEntryAssembly()?.GetName().Version?.ToString(3) ?? "0.0.0";

    /// <summary>What the game is called.</summary>
    public static string Name { get; } = Assembly.GetEntryAssembly()?.GetName().Name ?? "Game";

    /// <summary>The name by which systems and servers know the game.</summary>
    public static string Identifier { get; } = "com.quillon." + Name.ToLowerInvariant();

    /// <summary>The language that the player's system speaks, such as "en" or "pt-BR".</summary>
    public static string SystemLanguage { get; set; } = CultureInfo.InstalledUICulture.Name;

    /// <summary>The name that the maker gives to this model of computer; empty where the system does not tell.</summary>
    public static string DeviceModel => ComputerModel.Read();

    /// <summary>Whether the game has the keyboard.</summary>
    public static bool IsFocused { get; internal set; } = true;

    /// <summary>The clipboard's text.</summary>
    public static string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    /// <summary>Opens a web address or a mail in the player's own program; only those two kinds are let through.</summary>
    public static bool OpenUrl(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) && uri.Scheme is "https" or "http" or "mailto" && SDL_OpenURL(uri.AbsoluteUri);

    /// <summary>Ends the game after the current frame.</summary>
    public static void Quit() => GameHost.Current?.Quit();

    internal static void TellLowMemory() => Listeners.Call(LowMemory);
}
