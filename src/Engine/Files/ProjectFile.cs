using System.Globalization;
using System.Xml.Linq;

namespace Engine;

/// <summary>Reads the names that all scenes of a project share: layers and which of them meet, sorting layers, tags.</summary>
public static class ProjectFile
{
    public static void Load(string path)
    {
        XElement project = ContentFile.Load(path);
        ReadLayers(path, [.. Named(path, project, "Layers")]);
        SortingLayer.SetNames([.. Named(path, project, "SortingLayers").Select(layer => layer.Name)]);
        Tags.SetNames([.. Named(path, project, "Tags").Select(tag => tag.Name)]);
    }

    private static void ReadLayers(string path, (string Name, XElement Element)[] layers)
    {
        foreach ((string name, XElement layer) in layers)
        {
            bool isNumber = int.TryParse((string?)layer.Attribute("number"), CultureInfo.InvariantCulture, out int number);
            Layers.SetName(isNumber && number is >= 0 and < Layers.Count ? number : throw new ContentException(path, layer, $"a layer has a number from 0 to {Layers.Count - 1}"), name);
        }
        for (int a = 0; a < Layers.Count; a++)
        {
            for (int b = 0; b < Layers.Count; b++)
            {
                Layers.SetMeet(a, b, false);
            }
        }
        foreach ((string name, XElement layer) in layers)
        {
            foreach (string other in ((string?)layer.Attribute("meets") ?? "").Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            {
                int met = Layers.Find(other);
                Layers.SetMeet(Layers.Find(name), met >= 0 ? met : throw new ContentException(path, layer, $"there is no layer '{other}'"), true);
            }
        }
    }

    private static IEnumerable<(string Name, XElement Element)> Named(string path, XElement project, string list) =>
        project.Element(list)?.Elements().Select(element => ((string?)element.Attribute("name") ?? throw new ContentException(path, element, "the name is missing"), element)) ?? [];
}
