using System.Xml.Linq;

namespace Engine;

/// <summary>The scenes and templates of the game's content, as XML files.</summary>
public sealed class SceneFolder : ISceneSource
{
    private readonly string m_folder;
    private readonly string[] m_scenes;
    private readonly Dictionary<string, XElement> m_templates = [];
    private SceneObject? m_shelf;

    public SceneFolder(string folder)
    {
        m_folder = folder;
        m_scenes = [.. Directory.GetFiles(Path.Combine(folder, "scenes"), "*.xml").Select(file => Path.GetFileNameWithoutExtension(file)).Order(StringComparer.Ordinal)];
        Resources.Register(LoadTemplate);
    }

    public int IndexOf(string name) => Array.IndexOf(m_scenes, name);

    public void Fill(Scene scene)
    {
        string file = Path.Combine(m_folder, "scenes", scene.Name + ".xml");
        Scene active = Scenes.Active;
        Scenes.Active = scene;
        try
        {
            new SceneReader(file, FindTemplate).Read(XDocument.Load(file, LoadOptions.SetLineInfo).Root!);
        }
        finally
        {
            Scenes.Active = active;
        }
    }

    /// <summary>Templates sleep on a shelf that outlives all scenes.</summary>
    private SceneObject? LoadTemplate(string name)
    {
        if (FindTemplate(name) is not { } found)
        {
            return null;
        }
        if (m_shelf.OrNull() is null)
        {
            m_shelf = new SceneObject("templates");
            m_shelf.SetActive(false);
            Scenes.Keep(m_shelf);
        }
        return new SceneReader(found.File, FindTemplate).ReadTemplate(found.Root, m_shelf!.Transform);
    }

    private (XElement Root, string File)? FindTemplate(string name)
    {
        string file = Path.Combine(m_folder, "templates", name + ".xml");
        if (!m_templates.TryGetValue(name, out XElement? root))
        {
            if (!File.Exists(file))
            {
                return null;
            }
            m_templates[name] = root = XDocument.Load(file, LoadOptions.SetLineInfo).Root!;
        }
        return (root, file);
    }
}
