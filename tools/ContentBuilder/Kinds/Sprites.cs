using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Kinds;

/// <summary>Parses the sprites, so that the game only has to draw them. What an interface cannot show is refused.</summary>
internal sealed class Sprites : IContentKind
{
    public IEnumerable<string> Build(string source, string output)
    {
        var mistakes = new List<string>();
        string folder = Directory.CreateDirectory(Path.Combine(output, "sprites")).FullName;
        Parallel.ForEach(Directory.GetFiles(Path.Combine(source, "sprites"), "*.svg"), file =>
        {
            string target = Path.Combine(folder, Path.GetFileNameWithoutExtension(file) + ".sprite");
            if (File.GetLastWriteTimeUtc(target) > File.GetLastWriteTimeUtc(file))
            {
                return;
            }
            try
            {
                Write(file, target);
            }
            catch (Exception failure) when (failure is FormatException or XmlException)
            {
                lock (mistakes)
                {
                    mistakes.Add($"{file}: {failure.Message}");
                }
            }
        });
        return mistakes;
    }

    private static void Write(string file, string target)
    {
        XElement root = XDocument.Load(file).Root!;
        float width = Number(root, "width"), height = Number(root, "height");
        float[] border = [.. ((string?)root.Attribute("data-border") ?? "0 0 0 0").Split(' ').Select(side => float.Parse(side, CultureInfo.InvariantCulture))];
        if (border.Length != 4 || border[0] + border[2] >= width || border[1] + border[3] >= height)
        {
            throw new FormatException("data-border should be left, top, right and bottom, and leave something between them");
        }
        using var svg = new SKSvg();
        SKPicture picture = svg.Load(file) ?? throw new FormatException("this is no picture");
        using var writer = new BinaryWriter(File.Create(target));
        foreach (float number in (float[])[width, height, border[0], border[3], border[2], border[1]])
        {
            writer.Write(number);
        }
        picture.Serialize(writer.BaseStream);
    }

    private static float Number(XElement root, string name) =>
        float.TryParse((string?)root.Attribute(name), CultureInfo.InvariantCulture, out float number) && number > 0 ? number : throw new FormatException($"{name} is missing");
}
