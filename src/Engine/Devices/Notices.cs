using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using static SDL.SDL3;

namespace Engine;

/// <summary>Tells the player something on the desktop, beside whatever is open there. No window is needed for it.</summary>
public static partial class Notices
{
    private const string Library = "SDL3";

    /// <summary>Whether this desktop shows such things. Some systems ask the player the first time.</summary>
    public static bool RequestPermission()
    {
        IntroduceGame();
        return SDL_RequestNotificationPermission();
    }

    /// <summary>Shows a text under the game's name, and gives the number by which it can be removed; 0 if the desktop has not taken it.</summary>
    public static uint Show(string text)
    {
        IntroduceGame();
        SDL.SDL_PropertiesID properties = SDL_CreateProperties();
        SDL_SetStringProperty(properties, "SDL.notification.title", Application.Name);
        SDL_SetStringProperty(properties, "SDL.notification.message", text);
        uint number = SDL_ShowNotificationWithProperties((uint)properties);
        SDL_DestroyProperties(properties);
        return number;
    }

    /// <summary>Takes off the desktop what this program has shown, if the player has left it there.</summary>
    public static void Remove(uint number) => SDL_RemoveNotification(number);

    /// <summary>Tells why the program ends, in a box that waits until the player has read it. The window closes before; without a display nothing happens.</summary>
    public static unsafe void ShowFault(string text)
    {
        SDL_Quit();
        string lines = OperatingSystem.IsLinux() ? Regex.Replace(text, "(.{1,80})( |$)", "$1\n").TrimEnd() : text;     // others break lines by themselves
        SDL_ShowSimpleMessageBox(SDL.SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, Application.Name, lines, null);
    }

    /// <summary>Otherwise everything comes from the program that runs the game.</summary>
    private static void IntroduceGame() => SDL_SetAppMetadata(Application.Name, Application.Version, Application.Identifier);

    [LibraryImport(Library)]
    [return: MarshalAs(UnmanagedType.I1)]
    private static partial bool SDL_RequestNotificationPermission();

    [LibraryImport(Library)]
    private static partial uint SDL_ShowNotificationWithProperties(uint properties);

    [LibraryImport(Library)]
    [return: MarshalAs(UnmanagedType.I1)]
    private static partial bool SDL_RemoveNotification(uint notification);
}
