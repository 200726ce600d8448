using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>Opens XML files so that every later complaint can name the line.</summary>
internal static class ContentFile
{
    public static XElement Load(string file)
    {
        try
        {
            return XDocument.Load(file, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException failure)
        {
            throw new ContentException(file, failure.LineNumber, failure.Message);
        }
    }
}
