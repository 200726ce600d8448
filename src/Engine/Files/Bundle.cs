using System.IO.Compression;
using System.Xml.Linq;

namespace Engine;

/// <summary>
/// Assets that come and go together: a folder, or one packed file, with the folders of the game's content in it: "sprites/cog.sprite",
/// "templates/hat.xml". What its files name is found in the bundle itself, or else in what the game always has.
/// </summary>
public sealed class Bundle : EngineObject
{
    private readonly Dictionary<string, object> m_loaded = [];
    private readonly string m_folder;
    private readonly bool m_isUnpacked;
    private SceneObject? m_shelf;

    private Bundle(string file, string folder)
    {
        (Name, m_folder, m_isUnpacked) = (Path.GetFileNameWithoutExtension(file), folder, file != folder);
        AssetPaths = [.. Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Select(path => Path.GetRelativePath(folder, path).Replace('\\', '/')).Order(StringComparer.Ordinal)];
    }

    public IReadOnlyList<string> AssetPaths { get; }

    /// <summary>Opens a folder, or unpacks a file on another thread. The operation fails when there is neither, or the file is damaged.</summary>
    public static BundleLoad LoadAsync(string file)
    {
        var load = new BundleLoad();
        if (Directory.Exists(file))
        {
            Dispatcher.AddTask(() => load.Complete(new Bundle(file, file)));
            return load;
        }
        Task.Run(() =>
        {
            string folder = Directory.CreateTempSubdirectory("bundle").FullName;
            try
            {
                ZipFile.ExtractToDirectory(file, folder);
                Dispatcher.AddTask(() => load.Complete(new Bundle(file, folder)));
            }
            catch (Exception failure) when (failure is IOException or InvalidDataException or UnauthorizedAccessException)
            {
                Directory.Delete(folder, recursive: true);
                Dispatcher.AddTask(() => load.Complete(failure));
            }
        });
        return load;
    }

    /// <summary>The asset at a path, or null and an error in the log when there is none of this kind. Of a template one may ask for a component.</summary>
    public T? Load<T>(string path) where T : class
    {
        object? asset = AssetPaths.Contains(path) ? Take(path) : null;
        T? found = asset as T ?? (asset as SceneObject)?.GetComponent<T>();
        if (found is null)
        {
            Log.Error($"The bundle '{Name}' has no {typeof(T).Name} '{path}'");
        }
        return found;
    }

    /// <summary>Tells what the templates and assets of a bundle's folder say wrongly, each with its file and line.</summary>
    public static IEnumerable<string> FindMistakes(string folder)
    {
        var bundle = new Bundle(folder, folder);
        string[] mistakes = [.. bundle.AssetPaths.Where(path => Path.GetExtension(path) == ".xml").Select(path => ContentException.Find(() => bundle.Take(path))).OfType<string>()];
        bundle.Unload(destroyAssets: true);
        return mistakes;
    }

    /// <summary>Lets go of the bundle, and destroys what was loaded from it if that is no longer shown.</summary>
    public void Unload(bool destroyAssets)
    {
        if (destroyAssets)
        {
            foreach (EngineObject asset in m_loaded.Values.OfType<EngineObject>())
            {
                DestroyImmediate(asset);
            }
            DestroyImmediate(m_shelf);
        }
        DestroyImmediate(this);
    }

    internal override void DestroyNow()
    {
        m_loaded.Clear();
        if (m_isUnpacked)
        {
            Directory.Delete(m_folder, recursive: true);
        }
        base.DestroyNow();
    }

    /// <summary>The asset at a path that the bundle has, read at its first use.</summary>
    private object? Take(string path)
    {
        if (!m_loaded.TryGetValue(path, out object? asset) && Resources.ReadWith(FindOwn, () => Open(path)) is { } read)
        {
            m_loaded[path] = asset = read;
        }
        return asset;
    }

    private object? FindOwn(Type type, string name)
    {
        string kind = type == typeof(Sprite) ? "sprites/" : type == typeof(SceneObject) ? "templates/" : type.IsSubclassOf(typeof(DataAsset)) ? "assets/" : type == typeof(AudioClip) ? "sounds/" : type == typeof(VideoClip) ? "films/" : "";
        return kind.Length > 0 && AssetPaths.FirstOrDefault(path => path.StartsWith(kind, StringComparison.Ordinal) && Path.GetFileNameWithoutExtension(path) == name) is { } found ? Take(found) : null;
    }

    private object? Open(string path)
    {
        string file = Path.Combine(m_folder, path), name = Path.GetFileNameWithoutExtension(path);
        return (path.Split('/')[0], Path.GetExtension(path)) switch
        {
            (_, ".sprite") => Sprite.Read(file),
            (_, WaveFile.Extension) => WaveFile.Open(file, name),
            (_, CompressedSound.Extension) => CompressedSound.Open(file, name),
            (_, VideoClip.Extension) => VideoClip.Find(file),
            (_, ".png" or ".jpg") => Texture.Decode(File.ReadAllBytes(file)),
            ("assets", ".xml") => AssetFolder.Read(file),
            ("templates", ".xml") => new SceneReader(file, FindTemplate).ReadTemplate(ContentFile.Load(file), Shelf()),
            _ => null,
        };
    }

    private (XElement Root, string File)? FindTemplate(string name) =>
        Path.Combine(m_folder, "templates", name + ".xml") is var file && File.Exists(file) ? (ContentFile.Load(file), file)
        : Resources.Find<SceneFolder.TemplateFile>(name) is { } shared ? (shared.Root, shared.File) : null;

    private Transform Shelf()
    {
        if (m_shelf == null)
        {
            m_shelf = new SceneObject(Name);
            m_shelf.SetActive(false);
            Scenes.Keep(m_shelf);
        }
        return m_shelf.Transform;
    }
}
