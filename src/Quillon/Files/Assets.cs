namespace Quillon.Files;

/// <summary>Settings that the game has once, in an asset named after their class.</summary>
public static class Assets
{
    public const string AssetResourcePath = "Assets";

    public static string GetResourcePath<T>() => $"{AssetResourcePath}/{typeof(T).FullName}";

    /// <summary>The asset, or null when the game ships none or does not run.</summary>
    public static T? Load<T>() where T : DataAsset => GameHost.Current is null ? null : Resources.Find<T>(typeof(T).FullName!);
}
