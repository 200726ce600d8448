using System.Reflection;
using System.Xml.Linq;

namespace Engine;

/// <summary>
/// Reads data assets from XML files. The root element names the class; attributes set fields and properties by name; an element inside
/// sets the member that it names, and holds the items of a list, each named by its class.
/// </summary>
public sealed class AssetFolder
{
    private readonly string m_folder;

    private AssetFolder(string folder) => m_folder = folder;

    /// <summary>Makes the assets of a folder known to <see cref="Resources"/>.</summary>
    public static void Register(string folder) => Resources.Register(new AssetFolder(folder).Load);

    /// <summary>Reads one file; what it says wrongly is reported with its line.</summary>
    public static DataAsset Read(string file)
    {
        XElement root = ContentFile.Load(file);
        Type type = ComponentTypes.FindAsset(root.Name.LocalName) ?? throw new ContentException(file, root, $"there is no asset {root.Name.LocalName}");
        var asset = (DataAsset)Activator.CreateInstance(type, nonPublic: true)!;
        asset.Name = Path.GetFileNameWithoutExtension(file);
        SetMembers(asset, root, file);
        Try(file, root, root.Name.LocalName, asset.OnLoaded);
        return asset;
    }

    /// <summary>Tells what the files of a folder say wrongly, each with its file and line.</summary>
    public static IEnumerable<string> FindMistakes(string folder) =>
        Directory.GetFiles(folder, "*.xml").Order(StringComparer.Ordinal).Select(file => ContentException.Find(() => Read(file))).OfType<string>();

    private DataAsset? Load(string name)
    {
        string file = Path.Combine(m_folder, name + ".xml");
        return name.AsSpan().ContainsAny('/', '\\') || !File.Exists(file) ? null : Read(file);
    }

    private static void SetMembers(object target, XElement element, string file)
    {
        foreach (XAttribute attribute in element.Attributes())
        {
            MemberInfo member = FindMember(target, attribute.Name.LocalName, attribute, file);
            Try(file, attribute, attribute.Name.LocalName, () => Members.Set(target, member, ValueReader.Read(Members.TypeOf(member), attribute.Value)));
        }
        foreach (XElement child in element.Elements())
        {
            string name = child.Name.LocalName;
            MemberInfo member = FindMember(target, name, child, file);
            Try(file, child, name, () => Members.Set(target, member, NestedValues.Read(Members.TypeOf(member), child, file, (made, inner) => SetMembers(made, inner, file))));
        }
        if (target is IAfterLoad loaded)
        {
            Try(file, element, element.Name.LocalName, loaded.OnAfterLoad);
        }
    }

    /// <summary>Whatever goes wrong with a value is told with its place in the file.</summary>
    private static void Try(string file, XObject where, string name, Action set)
    {
        try
        {
            set();
        }
        catch (Exception failure) when (failure is not ContentException)
        {
            throw new ContentException(file, where, $"{name}: {failure.Message}");
        }
    }

    private static MemberInfo FindMember(object target, string name, XObject where, string file) =>
        ComponentTypes.FindMember(target.GetType(), name) ?? throw new ContentException(file, where, $"{target.GetType().Name} has no '{name}'");
}
