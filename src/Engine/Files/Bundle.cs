using System.IO.Compression;
using System.Xml.Linq;

namespace Engine;

/// <summary>
/// Assets that come and go together: a folder, or one packed file, with the folders of the game's content in it: "sprites/cog.sprite",
/// "templates/hat.xml". What its files name is found in the bundle itself, or else in what the game always has.
/// </summary>
public sealed class Bundle : EngineObject
{
    /// <summary>What each folder of a bundle holds; anything else is found by its path alone.</summary>
    private static readonly Dictionary<string, Type> s_kinds = new()
    {
        ["assets"] = typeof(DataAsset),
        ["films"] = typeof(VideoClip),
        ["meshes"] = typeof(Model),
        ["sounds"] = typeof(AudioClip),
        ["sprites"] = typeof(Sprite),
        ["templates"] = typeof(SceneObject),
    };

    private readonly Dictionary<string, Type> m_assets = [];
    private readonly Dictionary<(Type Kind, string Name), string> m_paths = [];
    private readonly string m_folder;
    private readonly bool m_isUnpacked;
    private SceneObject? m_shelf;

    private Bundle(string file, string folder, string[] paths)
    {
        (Name, m_folder, m_isUnpacked, AssetPaths) = (Path.GetFileNameWithoutExtension(file), folder, file != folder, paths);
        foreach (string path in paths)
        {
            Type kind = KindOf(path);
            m_assets[path] = kind;
            m_paths.TryAdd((kind, NameOf(path)), path);
        }
    }

    public IReadOnlyList<string> AssetPaths { get; }

    /// <summary>Opens a folder, or unpacks a file on another thread. The operation fails when there is neither, or the file is damaged.</summary>
    public static BundleLoad LoadAsync(string file)
    {
        var load = new BundleLoad();
        if (Directory.Exists(file))
        {
            Dispatcher.AddTask(() => Open(file));                           // by itself it takes about a millisecond
            return load;
        }
        Task.Run(() =>
        {
            string folder = Directory.CreateTempSubdirectory("bundle").FullName;
            try
            {
                ZipFile.ExtractToDirectory(file, folder);
                Dispatcher.AddTask(() => Open(folder));
            }
            catch (Exception failure) when (failure is IOException or InvalidDataException or UnauthorizedAccessException)
            {
                Directory.Delete(folder, recursive: true);
                Dispatcher.AddTask(() => load.Complete(failure));
            }
        });
        return load;

        void Open(string folder)
        {
            try
            {
                load.Complete(new Bundle(file, folder, PathsIn(folder)));
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                load.Complete(failure);
            }
        }
    }

    /// <summary>The name by which an asset is asked for. The grades of a model are one asset.</summary>
    public static string NameOf(string path)
    {
        string name = Path.GetFileNameWithoutExtension(path);
        return KindOf(path) == typeof(Model) ? Path.GetFileNameWithoutExtension(name) : name;
    }

    /// <summary>The asset at a path, or null and an error in the log when there is none of this kind. Of a template one may ask for a component.</summary>
    public T? Load<T>(string path) where T : class
    {
        object? asset = m_assets.ContainsKey(path) ? Take(path) : null;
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
        var bundle = new Bundle(folder, folder, PathsIn(folder));
        string[] mistakes = [.. bundle.AssetPaths.Where(path => Path.GetExtension(path) == ".xml").Select(path => ContentException.Find(() => bundle.Take(path))).OfType<string>()];
        bundle.Unload(destroyAssets: true);
        return mistakes;
    }

    /// <summary>Lets go of the bundle, and destroys what was loaded from it if that is no longer shown.</summary>
    public void Unload(bool destroyAssets)
    {
        if (destroyAssets)
        {
            foreach ((string path, Type kind) in m_assets)
            {
                if (Resources.Forget(kind, path, this) is EngineObject asset)
                {
                    DestroyImmediate(asset);
                }
            }
            DestroyImmediate(m_shelf);
        }
        DestroyImmediate(this);
    }

    internal override void DestroyNow()
    {
        if (m_isUnpacked)
        {
            Directory.Delete(m_folder, recursive: true);
        }
        base.DestroyNow();
    }

    private static string[] PathsIn(string folder) =>
        [.. Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Select(path => Path.GetRelativePath(folder, path).Replace('\\', '/')).Order(StringComparer.Ordinal)];

    private static Type KindOf(string path) => s_kinds.GetValueOrDefault(path.Split('/')[0], typeof(object));

    /// <summary>The asset at a path that the bundle has, read at its first use.</summary>
    private object? Take(string path) => Resources.FindLoaded(m_assets[path], path, this) ?? Read(path);

    /// <summary>It stands beside all that is loaded, and is let go with it once nobody uses it.</summary>
    private object? Read(string path) => Resources.Keep(m_assets[path], path, Resources.ReadWith(FindOwn, () => Open(path)), this);

    private object? FindOwn(Type type, string name) => m_paths.TryGetValue((Resources.KindOf(type), name), out string? path) ? Take(path) : null;

    private object? Open(string path)
    {
        string file = Path.Combine(m_folder, path), name = NameOf(path);
        return (path.Split('/')[0], Path.GetExtension(path)) switch
        {
            (_, ".sprite") => Sprite.Read(file),
            (_, WaveFile.Extension) => WaveFile.Open(file, name),
            (_, CompressedSound.Extension) => CompressedSound.Open(file, name),
            (_, VideoClip.Extension) => VideoClip.Find(file),
            ("meshes", _) => new Model(Path.Combine(m_folder, "meshes", name)),
            (_, ".png" or ".jpg") => Texture.Decode(File.ReadAllBytes(file)),
            ("assets", ".xml") => AssetFolder.Read(file),
            ("templates", ".xml") => ReadTemplate(file),
            _ => null,
        };
    }

    private SceneObject ReadTemplate(string file)
    {
        SceneObject template = new SceneReader(file, FindTemplate).ReadTemplate(ContentFile.Load(file), Shelf());
        template.Transform.Leave();                                         // the shelf would keep what nobody uses any more
        return template;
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
