namespace Quillon.Editing;

/// <summary>Says that the game was started to show a chosen scene, and which.</summary>
public sealed class EditorLoader : ComponentSingleton<EditorLoader>
{
    public static bool AutoAdvanceFlow => NotNull;

    public string SceneName { get; set; } = "";

    public string ScenicSceneName { get; set; } = "";
}
