namespace Quillon;

/// <summary>Settings of one service, held by a content file or made with the defaults of its class.</summary>
public abstract class SystemConfigurationAsset : DataAsset
{
    private readonly SystemConfigurationAsset? m_baseAsset = null;
    private readonly List<string> m_overriddenFields = [];

    /// <summary>The asset that an editor would take all fields from but <see cref="OverriddenFields"/>.</summary>
    public SystemConfigurationAsset? BaseAsset => m_baseAsset;

    public IReadOnlyList<string> OverriddenFields => m_overriddenFields;

    /// <summary>Reports settings that cannot work, such as paths to files that are not there; for an editor.</summary>
    public abstract void Validate();

    /// <summary>The absolute form of a path. Relative to a folder, a leading slash does not count.</summary>
    public static string GetFullPath(string path, string relativeTo = "")
    {
        if (!string.IsNullOrWhiteSpace(relativeTo))
        {
            path = path.TrimStart('/');
        }
        return Path.GetFullPath(Path.Combine(relativeTo ?? "", path.Replace('/', Path.DirectorySeparatorChar)));
    }

    public static bool ValidateDirectory(string path, string relativeTo = "") => Directory.Exists(GetFullPath(path, relativeTo));

    public static bool ValidateFile(string path, string relativeTo = "") => FileExists(path, relativeTo);

    public static bool FileExists(string path, string relativeTo = "") => File.Exists(GetFullPath(path, relativeTo));
}
