using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>Opens XML files so that every later complaint can name the line.</summary>
public static class ContentFile
{
    public static XElement Load(string file)
    {
        try
        {
            using var reader = XmlReader.Create(file, new XmlReaderSettings { IgnoreWhitespace = true });
            XElement root = XDocument.Load(reader, LoadOptions.SetLineInfo).Root!;
            return root.DescendantNodes().OfType<XText>().FirstOrDefault() is { } stray ? throw new ContentException(file, stray, $"'{stray.Value.Trim()}' stands outside of any element") : root;
        }
        catch (XmlException failure)
        {
            throw new ContentException(file, failure.LineNumber, failure.Message);
        }
    }
}
