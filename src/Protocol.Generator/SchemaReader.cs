using System.Globalization;
using System.Text.RegularExpressions;

namespace Protocol.Generator;

/// <summary>Reads schema files line by line.</summary>
internal sealed class SchemaReader(Schema schema)
{
    private static readonly Regex s_protocol = new(@"^protocol (\w+)( decode| encode)?( hash (-?\d+))?$");
    private static readonly Regex s_message = new(@"^message (\w+)( decode| encode)?( nested)?( id (-?\d+))? (\{\}?)$");
    private static readonly Regex s_enum = new(@"^enum (\w+)( open)? \{(.*?)(\})?$");
    private static readonly Regex s_field = new(@"^(\d+) +(\w+) +(\w+)(<(\w+)>)?(\[\])?( required)?( = (-?\d+))?( isset (\d+))?( kept)?$");
    private static readonly Regex s_member = new(@"^([A-Za-z_{][\w{},.]*)(=(-?\d+))?$");

    private string m_path = "";
    private int m_line;
    private string m_text = "";
    private string m_summary = "";
    private Protocol? m_protocol;
    private Half m_half;
    private Message? m_message;
    private Enumeration? m_enumeration;

    public void Read(string path, string text)
    {
        (m_path, m_line, m_protocol, m_half, m_message, m_enumeration) = (path, 0, null, Half.Both, null, null);
        foreach (string line in text.Split('\n'))
        {
            m_text = line.TrimEnd('\r');
            try
            {
                ReadLine(m_text.Trim());
            }
            catch (Exception mistake) when (mistake is FormatException or OverflowException)
            {
                Refuse(mistake.Message);
            }
            m_line++;
        }
        if (m_message is not null || m_enumeration is not null)
        {
            m_line--;
            Refuse("the file ends before the closing brace");
        }
    }

    private void ReadLine(string line)
    {
        if (line.StartsWith("///", StringComparison.Ordinal))
        {
            m_summary = (m_summary + " " + line.Substring(3).Trim()).Trim();
            return;
        }
        string comment = "";
        int slashes = line.IndexOf("//", StringComparison.Ordinal);
        if (slashes >= 0)
        {
            comment = line.Substring(slashes + 2).Trim();
            line = line.Substring(0, slashes).TrimEnd();
        }
        if (line.Length == 0)
        {
            return;
        }
        if (m_message is not null)
        {
            ReadInMessage(line, comment);
        }
        else if (m_enumeration is not null)
        {
            ReadMembers(line);
        }
        else
        {
            ReadHeading(line);
        }
    }

    private void ReadHeading(string line)
    {
        if (s_protocol.Match(line) is { Success: true } protocol)
        {
            m_protocol = schema.Protocols.Find(p => p.Name == protocol.Groups[1].Value);
            if (m_protocol is null)
            {
                m_protocol = new Protocol(protocol.Groups[1].Value);
                schema.Protocols.Add(m_protocol);
            }
            m_half = HalfOf(protocol.Groups[2]);
            m_protocol.DecodeOnly |= m_half == Half.Decode;
            m_protocol.Hash = Number(protocol.Groups[4]) ?? m_protocol.Hash;
        }
        else if (s_message.Match(line) is { Success: true } message)
        {
            if (m_protocol is null)
            {
                Refuse("a message needs a 'protocol' line above it");
                return;
            }
            string name = message.Groups[1].Value;
            Half half = message.Groups[2].Success ? HalfOf(message.Groups[2]) : m_half;
            int id = Number(message.Groups[5]) ?? Hashes.OfMessage(name);
            var read = new Message(Here(name), m_protocol, name, TakeSummary(), id, half, message.Groups[3].Success);
            m_protocol.Messages.Add(read);
            m_message = message.Groups[6].Value == "{" ? read : null;
        }
        else if (s_enum.Match(line) is { Success: true } enumeration)
        {
            string name = enumeration.Groups[1].Value;
            m_enumeration = new Enumeration(Here(name), m_protocol?.Name ?? Schema.SharedEnumerations, name, TakeSummary(), enumeration.Groups[2].Success);
            schema.Enumerations.Add(m_enumeration);
            ReadMembers(enumeration.Groups[3].Value + enumeration.Groups[4].Value);
        }
        else
        {
            Refuse("neither a protocol, a message nor an enumeration begins like this");
        }
    }

    private void ReadInMessage(string line, string comment)
    {
        if (line == "}")
        {
            m_message = null;
            return;
        }
        if (s_field.Match(line) is not { Success: true } match)
        {
            Refuse("a field is written: index, name, type");
            return;
        }
        string name = match.Groups[2].Value;
        string summary = TakeSummary();
        var field = new Field(Here(name), Number(match.Groups[1])!.Value, name, match.Groups[3].Value)
        {
            EnumName = match.Groups[5].Value,
            IsArray = match.Groups[6].Success,
            IsRequired = match.Groups[7].Success,
            IsKept = match.Groups[12].Success,
            Default = match.Groups[9].Success ? match.Groups[9].Value : "0",
            Summary = summary.Length > 0 ? summary : comment,
        };
        m_message!.Fields.Add(field);
        if (Number(match.Groups[11]) is { } flagIndex)
        {
            m_message.Fields.Add(new Field(field.Place, flagIndex, name + "IsSet", "bool") { Summary = $"Tells that {name} was set, be it to its default." });
        }
    }

    private void ReadMembers(string line)
    {
        // A closing brace of its own ends the enumeration; others belong to names.
        bool ends = line.EndsWith("}", StringComparison.Ordinal) && line.Count(c => c == '{') < line.Count(c => c == '}');
        string names = ends ? line.Substring(0, line.Length - 1) : line;
        foreach (string word in names.Split([' '], StringSplitOptions.RemoveEmptyEntries))
        {
            if (s_member.Match(word) is not { Success: true } match)
            {
                Refuse($"'{word}' is not a name");
                continue;
            }
            foreach (string name in Braces.Expand(match.Groups[1].Value))
            {
                m_enumeration!.Members.Add((name, Number(match.Groups[3]) ?? Hashes.OfMember(name), Here(word)));
            }
        }
        if (ends)
        {
            CheckMembers(m_enumeration!);
            m_enumeration = null;
        }
    }

    private void CheckMembers(Enumeration enumeration)
    {
        foreach (var same in enumeration.Members.GroupBy(member => member.Value).Where(same => same.Count() > 1))
        {
            schema.Mistakes.Add(new Mistake(same.Last().Place, $"{enumeration.Name}: {string.Join(" and ", same.Select(member => member.Name))} have the same value {same.Key}"));
        }
    }

    private void Refuse(string why) => schema.Mistakes.Add(new Mistake(Here(m_text.Trim()), why));

    private Place Here(string word)
    {
        int column = Math.Max(0, m_text.IndexOf(word, StringComparison.Ordinal));
        return new Place(m_path, m_line, column, word.Length);
    }

    private string TakeSummary()
    {
        string summary = m_summary;
        m_summary = "";
        return summary;
    }

    private static int? Number(Group group) => group.Success ? int.Parse(group.Value, CultureInfo.InvariantCulture) : null;

    private static Half HalfOf(Group group) => group.Value.Trim() switch { "encode" => Half.Encode, "decode" => Half.Decode, _ => Half.Both };
}
