using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using ContentBuilder.Records;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Kinds;

/// <summary>Parses the sprites, so that the game only has to draw them. What an interface cannot show is refused.</summary>
internal sealed class Sprites : IContentKind
{
    /// <summary>In units; the picture that holds all sprites has room for one of this size.</summary>
    private const float Largest = 4096;

    private static readonly HashSet<string> s_shapes =
        ["svg", "g", "defs", "path", "rect", "circle", "ellipse", "line", "polyline", "polygon", "linearGradient", "radialGradient", "stop", "clipPath", "use"];

    public IEnumerable<string> Build(string source, string output)
    {
        var mistakes = new List<string>();
        string folder = Directory.CreateDirectory(Path.Combine(output, "sprites")).FullName;
        string[] files = [.. Directory.GetFiles(Path.Combine(source, "sprites")).Where(file => Path.GetExtension(file) is ".svg" or ".jpg")];
        foreach (string deleted in Directory.GetFiles(folder).ExceptBy(files.Select(Path.GetFileNameWithoutExtension), Path.GetFileNameWithoutExtension))
        {
            File.Delete(deleted);
        }

        // what an older builder has written may have another form
        DateTime builtSince = File.GetLastWriteTimeUtc(typeof(Sprites).Assembly.Location);
        Parallel.ForEach(files, file =>
        {
            string target = Path.Combine(folder, Path.GetFileNameWithoutExtension(file) + ".sprite");
            if (File.GetLastWriteTimeUtc(target) is var written && written > File.GetLastWriteTimeUtc(file) && written > builtSince)
            {
                return;
            }
            try
            {
                if (Path.GetExtension(file) == ".jpg")
                {
                    WritePhoto(file, target);
                }
                else
                {
                    Write(file, target);
                }
            }
            catch (Exception failure) when (failure is SourceException or XmlException)
            {
                lock (mistakes)
                {
                    mistakes.Add(failure is XmlException { LineNumber: var line } ? $"{file}({line}): {failure.Message}" : failure.Message);
                }
            }
        });
        return mistakes;
    }

    private static void Write(string file, string target)
    {
        XElement root = XDocument.Load(file, LoadOptions.SetLineInfo).Root!;
        if (root.DescendantsAndSelf().FirstOrDefault(element => !s_shapes.Contains(element.Name.LocalName)) is { } unknown)
        {
            throw Mistake(file, unknown, $"{unknown.Name.LocalName} cannot be shown");
        }
        float width = Number(file, root, "width"), height = Number(file, root, "height");
        float[] border = Numbers(root, "data-border") ?? [0, 0, 0, 0], pivot = Numbers(root, "data-pivot") ?? [width / 2, height / 2];
        if (border.Length != 4 || border.Min() < 0 || border[0] + border[2] >= width || border[1] + border[3] >= height)
        {
            throw Mistake(file, root, "data-border should be left, top, right and bottom, and leave something between them");
        }
        if (pivot.Length != 2 || pivot.Min() < 0 || pivot[0] > width || pivot[1] > height)
        {
            throw Mistake(file, root, "data-pivot should be a point of the picture, from the left and from the top");
        }
        using var svg = new SKSvg();
        SKPicture picture = svg.Load(file) ?? throw Mistake(file, root, "this is no picture");
        Write(target, [width, height, border[0], border[3], border[2], border[1], pivot[0], height - pivot[1]], picture.Serialize);
    }

    /// <summary>A picture that was taken in the game; it stays packed as it is.</summary>
    private static void WritePhoto(string file, string target)
    {
        using SKImage photo = SKImage.FromEncodedData(file) ?? throw new SourceException($"{file}: this is no picture");
        Write(target, [photo.Width, photo.Height, 0, 0, 0, 0, photo.Width / 2f, photo.Height / 2f], stream => stream.Write(File.ReadAllBytes(file)));
    }

    private static void Write(string target, float[] sizeBorderAndPivot, Action<Stream> write)
    {
        using var writer = new BinaryWriter(File.Create(target));
        foreach (float number in sizeBorderAndPivot)
        {
            writer.Write(number);
        }
        write(writer.BaseStream);
    }

    private static float Number(string file, XElement root, string name) =>
        float.TryParse((string?)root.Attribute(name), CultureInfo.InvariantCulture, out float number) && number is > 0 and <= Largest ? number : throw Mistake(file, root, $"{name} should be a number up to {Largest}");

    /// <summary>The numbers of an attribute, with -1 for what is none; null without it.</summary>
    private static float[]? Numbers(XElement root, string name) =>
        ((string?)root.Attribute(name))?.Split(' ').Select(one => float.TryParse(one, CultureInfo.InvariantCulture, out float number) ? number : -1).ToArray();

    private static SourceException Mistake(string file, XElement where, string text) => new($"{file}({((IXmlLineInfo)where).LineNumber}): {text}");
}
