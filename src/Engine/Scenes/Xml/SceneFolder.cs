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
        Resources.Register(LoadTemplate, unload: true);
        Resources.Register(name => FindTemplate(name) is var (root, file) ? new TemplateFile(root, file) : null);
    }

    public int IndexOf(string name) => Array.IndexOf(m_scenes, name);

    public void Fill(Scene scene)
    {
        string file = Path.Combine(m_folder, "scenes", scene.Name + ".xml");
        new SceneReader(file, FindTemplate).Read(ContentFile.Load(file));
    }

    /// <summary>Makes every scene and template without waking it, and tells what could not be made, each with its file and line.</summary>
    public IEnumerable<string> FindMistakes() => new[] { "scenes", "templates" }
        .SelectMany(kind => Directory.GetFiles(Path.Combine(m_folder, kind), "*.xml").Order(StringComparer.Ordinal))
        .Select(file => ContentException.Find(() => Check(file))).OfType<string>();

    private void Check(string file)
    {
        XElement root = ContentFile.Load(file);
        new SceneReader(file, FindTemplate).Check(root.Name.LocalName == "Scene" ? root.Elements() : [root], Shelf());
    }

    /// <summary>Templates sleep on a shelf that outlives all scenes. It does not hold them: one that nobody uses any more can leave memory.</summary>
    private SceneObject? LoadTemplate(string name)
    {
        if (FindTemplate(name) is not { } found)
        {
            return null;
        }
        SceneObject template = new SceneReader(found.File, FindTemplate).ReadTemplate(found.Root, Shelf());
        template.Transform.Leave();
        return template;
    }

    private Transform Shelf()
    {
        if (m_shelf == null)
        {
            m_shelf = new SceneObject("templates");
            m_shelf.SetActive(false);
            Scenes.Keep(m_shelf);
        }
        return m_shelf.Transform;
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
            m_templates[name] = root = ContentFile.Load(file);
        }
        return (root, file);
    }

    /// <summary>A template as it was written, for others that are made of it.</summary>
    internal sealed record TemplateFile(XElement Root, string File);
}
