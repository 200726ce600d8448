using System.Text;

namespace Protocol.Generator;

/// <summary>Writes one message class: its properties, and how they travel.</summary>
internal sealed class MessageWriter(Message message)
{
    private readonly CodeWriter m_code = new();

    public string Write()
    {
        m_code.Line($"namespace {message.Protocol.Name};").Line();
        m_code.Summary(message.Summary);
        m_code.Block($"public sealed partial class {message.Name} : global::Protocol.Message<{message.Name}>", () =>
        {
            m_code.Line(FormattableString.Invariant($"public const int ID = {message.Id};"));
            WriteDefaults();
            foreach (Field field in message.Fields.Where(field => field.IsKept))
            {
                m_code.Line($"private {TypeOf(field)} m_kept{field.Name};");
            }
            m_code.Line().Line("public override int MessageId => ID;");
            foreach (Field field in message.Fields)
            {
                m_code.Line();
                m_code.Summary(field.Summary);
                m_code.Line($"public {TypeOf(field)} {field.Name} {{ get; set; }}{(IsNumber(field) && field.Default != "0" ? $" = {DefaultName(field)};" : "")}");
            }
            WriteReset();
            WriteLength();
            WriteEncode();
            WriteDecode();
        });
        return m_code.ToString();
    }

    private void WriteDefaults()
    {
        foreach (Field field in message.Fields.Where(IsNumber))
        {
            string value = field.EnumFullName is null ? field.Default : $"({field.EnumFullName})({field.Default})";
            m_code.Line($"public const {TypeOf(field)} {DefaultName(field)} = {value};");
        }
    }

    private void WriteReset()
    {
        m_code.Line();
        m_code.Block("public override void Reset()", () =>
        {
            foreach (Field field in message.Fields)
            {
                m_code.Line($"{field.Name} = {(IsNumber(field) ? DefaultName(field) : "default")};");
            }
        });
    }

    private void WriteLength()
    {
        m_code.Line();
        m_code.Block("public override int encodedLength()", () =>
        {
            m_code.Line("int length = 0;");
            foreach (Field field in message.InOrder)
            {
                int indexLength = field.Index < 128 ? 1 : 2;
                string content = field.Kind == FieldKind.Bool && !field.IsArray ? $"{indexLength}" : $"{indexLength} + {LengthOf(field)}";
                WriteIfPresent(field, $"length += {content};");
            }
            m_code.Line("return length;");
        });
    }

    private void WriteEncode()
    {
        m_code.Line();
        m_code.Block("public override void encode(ref global::Protocol.NetworkBuffer buffer)", () =>
        {
            foreach (Field field in message.InOrder)
            {
                string value = field.Kind == FieldKind.Bool && !field.IsArray ? "" : $" buffer.{Method("write", field)}({Wire(field)});";
                WriteIfPresent(field, $"buffer.writeInt32({field.Index});{value}");
            }
        });
    }

    private void WriteDecode()
    {
        m_code.Line();
        m_code.Block("public override void decodeInto(ref global::Protocol.NetworkBuffer buffer)", () =>
        {
            if (message.Fields.Count == 0)
            {
                m_code.Line("buffer.readNothing();");
                return;
            }
            m_code.Line("int previous = int.MinValue;");
            m_code.Block("while (buffer.readIndex(ref previous))", () => m_code.Block("switch (previous)", () =>
            {
                foreach (Field field in message.InOrder)
                {
                    m_code.Line($"case {field.Index}: {field.Name} = {ReadOf(field)}; break;");
                }
                m_code.Line($"default: buffer.skipUnknown(previous, {message.Fields.Max(field => field.Index)}); break;");
            }));
        });
    }

    private void WriteIfPresent(Field field, string statement)
    {
        if (field.IsRequired)
        {
            m_code.Line($"global::Protocol.NetworkBuffer.require({field.Name}, nameof({field.Name}));").Line(statement);
            return;
        }
        string condition = field switch
        {
            { IsArray: true } => $"{field.Name} is not null",
            { Kind: FieldKind.Bool } => field.Name,
            { Kind: FieldKind.Int32 or FieldKind.Int64 } => $"{field.Name} != {DefaultName(field)}",
            { Kind: FieldKind.Float or FieldKind.Double } => $"{field.Name} != 0",
            _ => $"{field.Name} is not null",
        };
        m_code.Block($"if ({condition})", () => m_code.Line(statement));
    }

    private static string ReadOf(Field field)
    {
        if (field.Kind == FieldKind.Bool && !field.IsArray)
        {
            return "true";
        }
        string cast = field.EnumFullName is not null && !field.IsArray ? $"({field.EnumFullName})" : "";
        return $"{cast}buffer.{Method("read", field)}{GenericOf(field)}({(field.IsKept ? $"ref m_kept{field.Name}" : "")})";
    }

    private static string LengthOf(Field field) => field switch
    {
        { IsArray: false, Kind: FieldKind.Int32 } => $"global::Protocol.NetworkBuffer.varInt32Length({Wire(field)})",
        { IsArray: false, Kind: FieldKind.Int64 } => $"global::Protocol.NetworkBuffer.varInt64Length({Wire(field)})",
        { IsArray: false, Kind: FieldKind.Float } => "4",
        { IsArray: false, Kind: FieldKind.Double } => "8",
        _ => $"global::Protocol.NetworkBuffer.{Method("", field)}Length({field.Name})",
    };

    /// <summary>The codec's operation for a field, such as <c>writeStringArray</c>.</summary>
    private static string Method(string verb, Field field)
    {
        string kind = field switch
        {
            { EnumFullName: not null, IsArray: true } => "Enum",
            { Kind: FieldKind.Bytes } => "ByteField",
            _ => field.Kind.ToString(),
        };
        string name = verb + kind + (field.IsArray ? "Array" : "");
        return verb.Length > 0 ? name : char.ToLowerInvariant(name[0]) + name.Substring(1);
    }

    private static string GenericOf(Field field) =>
        field.Kind == FieldKind.Message ? $"<{field.Message!.FullName}>"
        : field.IsArray && field.EnumFullName is not null ? $"<{field.EnumFullName}>" : "";

    /// <summary>The value as the codec takes it.</summary>
    private static string Wire(Field field) =>
        field.EnumFullName is not null && !field.IsArray ? $"({(field.Kind == FieldKind.Int32 ? "int" : "long")}){field.Name}" : field.Name;

    private static string TypeOf(Field field)
    {
        string type = field.EnumFullName ?? field.Kind switch
        {
            FieldKind.Int32 => "int",
            FieldKind.Int64 => "long",
            FieldKind.Float => "float",
            FieldKind.Double => "double",
            FieldKind.Bool => "bool",
            FieldKind.String => "string",
            FieldKind.Bytes => "byte[]",
            _ => field.Message!.FullName,
        };
        bool canBeAbsent = field.Kind is FieldKind.String or FieldKind.Bytes or FieldKind.Message;
        return field.IsArray ? $"{type}{(canBeAbsent ? "?" : "")}[]?" : canBeAbsent ? type + "?" : type;
    }

    private static bool IsNumber(Field field) => field.Kind is FieldKind.Int32 or FieldKind.Int64 && !field.IsArray;

    /// <summary><c>EventSchedulesCRC</c> becomes <c>EVENT_SCHEDULES_C_R_C_DEFAULT</c>.</summary>
    private static string DefaultName(Field field)
    {
        var name = new StringBuilder();
        foreach (char c in field.Name)
        {
            if (char.IsUpper(c) && name.Length > 0)
            {
                name.Append('_');
            }
            name.Append(char.ToUpperInvariant(c));
        }
        return name.Append("_DEFAULT").ToString();
    }
}
