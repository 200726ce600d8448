using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>A content file says something that cannot be; the message names file and line.</summary>
public sealed class ContentException : Exception
{
    public ContentException(string file, int line, string message) : base($"{file}({line}): {message}") { }

    public ContentException(string file, XObject where, string message) : this(file, ((IXmlLineInfo)where).LineNumber, message) { }

    /// <summary>Tells what is wrong with a content file, or null.</summary>
    internal static string? Find(Action read)
    {
        try
        {
            read();
            return null;
        }
        catch (ContentException failure)
        {
            return failure.Message;
        }
    }
}
