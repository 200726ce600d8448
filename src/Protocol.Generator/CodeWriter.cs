using System.Text;

namespace Protocol.Generator;

/// <summary>Writes indented C#.</summary>
internal sealed class CodeWriter
{
    private readonly StringBuilder m_text = new("// Written by Protocol.Generator from the schema files.\n#nullable enable\n");
    private int m_depth;

    public override string ToString() => m_text.ToString();

    public CodeWriter Line(string text = "")
    {
        if (text.Length > 0)
        {
            m_text.Append(' ', m_depth * 4).Append(text);
        }
        m_text.Append('\n');
        return this;
    }

    public void Summary(string text)
    {
        if (text.Length > 0)
        {
            Line($"/// <summary>{text.Replace("&", "&amp;").Replace("<", "&lt;")}</summary>");
        }
    }

    /// <summary>Writes a heading and braces around what follows it.</summary>
    public void Block(string heading, Action content)
    {
        Line(heading).Line("{");
        m_depth++;
        content();
        m_depth--;
        Line("}");
    }
}
