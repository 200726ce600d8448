namespace Protocol.Generator;

/// <summary>A place in a schema file, for messages; lines and columns count from 0.</summary>
internal readonly record struct Place(string Path, int Line, int Column, int Length);

/// <summary>A mistake in a schema file.</summary>
internal sealed record Mistake(Place Place, string Text);

/// <summary>One protocol: its messages share a namespace.</summary>
internal sealed class Protocol(string name)
{
    public string Name { get; } = name;
    public int? Hash { get; set; }

    /// <summary>Protocols that are only ever read need no dispatcher.</summary>
    public bool DecodeOnly { get; set; }
    public List<Message> Messages { get; } = [];
}

/// <summary>Which half of a message travels to or from this program.</summary>
internal enum Half { Both, Encode, Decode }

internal sealed class Message(Place place, Protocol protocol, string name, string summary, int id, Half half, bool isNested)
{
    public Place Place { get; } = place;
    public Protocol Protocol { get; } = protocol;
    public string Name { get; } = name;
    public string Summary { get; } = summary;
    public int Id { get; } = id;
    public Half Half { get; } = half;

    /// <summary>It travels inside other messages only, so that no dispatcher awaits it.</summary>
    public bool IsNested { get; } = isNested;
    public List<Field> Fields { get; } = [];
    public string FullName => $"global::{Protocol.Name}.{Name}";

    /// <summary>It arrives so often that one instance takes them all.</summary>
    public bool IsKept => Fields.Exists(one => one.IsKept);

    public IEnumerable<Field> InOrder => Fields.OrderBy(one => one.Index);
}

internal enum FieldKind { Int32, Int64, Float, Double, Bool, String, Bytes, Message }

internal sealed class Field(Place place, int index, string name, string typeName)
{
    public Place Place { get; } = place;
    public int Index { get; } = index;
    public string Name { get; } = name;

    /// <summary>The type as the schema names it: a plain one, or a message.</summary>
    public string TypeName { get; } = typeName;
    public string EnumName { get; set; } = "";
    public bool IsArray { get; set; }
    public bool IsRequired { get; set; }

    /// <summary>What arrives in it is read into the same objects each time.</summary>
    public bool IsKept { get; set; }
    public string Default { get; set; } = "0";
    public string Summary { get; set; } = "";

    /// <summary>Found once all files are read.</summary>
    public FieldKind Kind { get; set; }
    public Message? Message { get; set; }
    public string? EnumFullName { get; set; }
}

internal sealed class Enumeration(Place place, string nameSpace, string name, string summary, bool open)
{
    public Place Place { get; } = place;
    public string Namespace { get; } = nameSpace;
    public string Name { get; } = name;
    public string Summary { get; } = summary;
    public bool Open { get; } = open;
    public List<(string Name, int Value, Place Place)> Members { get; } = [];
    public string FullName => $"global::{Namespace}.{Name}";

    /// <summary>Its values stand for names and not for numbers, and all of the game may ask for them.</summary>
    public bool HasNames => Namespace == Schema.SharedEnumerations && (Open || Members.Exists(member => member.Value == Hashes.OfMember(member.Name)));
}

/// <summary>All that the schema files say, and the mistakes found in them.</summary>
internal sealed class Schema
{
    public const string SharedEnumerations = "Tarvo.Enums";

    public List<Protocol> Protocols { get; } = [];
    public List<Enumeration> Enumerations { get; } = [];
    public List<Mistake> Mistakes { get; } = [];
}
