namespace Engine;

/// <summary>A short film without sound: an animated WebP file. It is read only while a <see cref="VideoPlayer"/> shows it.</summary>
public sealed class VideoClip : EngineObject
{
    public const string Extension = ".webp";

    private readonly string m_file;

    private VideoClip(string file) => (m_file, Name) = (file, Path.GetFileNameWithoutExtension(file));

    /// <summary>Lets <see cref="Resources"/> find the films of a folder.</summary>
    public static void RegisterFolder(string folder) => Resources.Register(name => Find(Path.Combine(folder, Path.GetFileName(name) + Extension)));

    /// <summary>Null without the file.</summary>
    public static VideoClip? Find(string file) => File.Exists(file) ? new VideoClip(file) : null;

    /// <summary>The film from its beginning, or null and an error in the log when the file is damaged or gone.</summary>
    internal VideoTexture? Open()
    {
        VideoTexture? film = File.Exists(m_file) ? VideoTexture.Open(File.ReadAllBytes(m_file)) : null;
        if (film is null)
        {
            Log.Error($"{m_file} is no film");
        }
        return film;
    }
}
