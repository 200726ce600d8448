using System.Xml.Linq;

namespace Engine;

/// <summary>Reads the project's names: its layers and which of them meet.</summary>
public static class ProjectFile
{
    public static void Load(string path)
    {
        XElement[] layers = [.. XDocument.Load(path, LoadOptions.SetLineInfo).Root!.Element("Layers")!.Elements("Layer")];
        foreach (XElement layer in layers)
        {
            Layers.SetName((int)layer.Attribute("number")!, (string)layer.Attribute("name")!);
        }
        for (int a = 0; a < Layers.Count; a++)
        {
            for (int b = 0; b < Layers.Count; b++)
            {
                Layers.SetMeet(a, b, false);
            }
        }
        foreach (XElement layer in layers)
        {
            int number = (int)layer.Attribute("number")!;
            foreach (XElement other in layers)
            {
                string name = (string)other.Attribute("name")!;
                if (((string?)layer.Attribute("meets"))?.Contains(name, StringComparison.Ordinal) == true)
                {
                    Layers.SetMeet(number, (int)other.Attribute("number")!, true);
                }
            }
        }
    }
}
