namespace Protocol.Generator;

/// <summary>Leads the names of types to what they mean, and checks what one file alone cannot show.</summary>
internal sealed class SchemaLinker(Schema schema)
{
    public void Link()
    {
        foreach (IGrouping<string, Enumeration> same in schema.Enumerations.GroupBy(e => e.FullName).Where(same => same.Count() > 1))
        {
            Refuse(same.Last().Place, $"there is another enumeration {same.Last().Name}");
        }
        foreach (Protocol protocol in schema.Protocols)
        {
            RefuseDoubles(protocol.Messages, message => message.Name, message => $"there is another message {message.Name}");
            RefuseDoubles(protocol.Messages, message => message.Id, message => $"{message.Name} has the id {message.Id} of another message");
            foreach (Message message in protocol.Messages)
            {
                LinkFields(message);
            }
        }
    }

    private void LinkFields(Message message)
    {
        int previous = -1;
        foreach (Field field in message.Fields.Where(field => !field.Name.EndsWith("IsSet", StringComparison.Ordinal)))
        {
            if (field.Index <= previous)
            {
                Refuse(field.Place, $"{field.Name}: indexes must rise, and {field.Index} follows {previous}");
            }
            previous = field.Index;
        }
        if (message.Fields.GroupBy(field => field.Index).FirstOrDefault(same => same.Count() > 1) is { } doubled)
        {
            Refuse(doubled.Last().Place, $"index {doubled.Key} is used twice in {message.Name}");
        }
        RefuseDoubles(message.Fields, field => field.Name, field => $"there is another field {field.Name}");
        foreach (Field field in message.Fields)
        {
            LinkType(message.Protocol, field);
            CheckRules(field);
        }
    }

    private void LinkType(Protocol protocol, Field field)
    {
        field.Kind = field.TypeName switch
        {
            "int32" => FieldKind.Int32,
            "int64" => FieldKind.Int64,
            "float" => FieldKind.Float,
            "double" => FieldKind.Double,
            "bool" => FieldKind.Bool,
            "string" => FieldKind.String,
            "bytes" => FieldKind.Bytes,
            _ => FieldKind.Message,
        };
        if (field.Kind == FieldKind.Message)
        {
            field.Message = protocol.Messages.Find(message => message.Name == field.TypeName);
            if (field.Message is null)
            {
                Refuse(field.Place, $"{field.Name}: there is no type {field.TypeName}");
            }
        }
        if (field.EnumName.Length > 0)
        {
            Enumeration? found = schema.Enumerations.Find(e => e.Name == field.EnumName && e.Namespace == protocol.Name)
                ?? schema.Enumerations.Find(e => e.Name == field.EnumName && e.Namespace == Schema.SharedEnumerations);
            field.EnumFullName = found?.FullName;
            if (found is null || field.Kind is not (FieldKind.Int32 or FieldKind.Int64))
            {
                Refuse(field.Place, $"{field.Name}: there is no type {field.TypeName}<{field.EnumName}>");
            }
        }
    }

    private void CheckRules(Field field)
    {
        bool isNumber = field.Kind is FieldKind.Int32 or FieldKind.Int64 && !field.IsArray;
        if (field.Default != "0" && !isNumber)
        {
            Refuse(field.Place, $"{field.Name}: only int32 and int64 have defaults");
        }
        if (field.IsRequired && !field.IsArray && field.Kind is not (FieldKind.String or FieldKind.Bytes or FieldKind.Message))
        {
            Refuse(field.Place, $"{field.Name}: only what can be absent can be required");
        }
        if (field.IsKept && !(field.IsArray && field.Kind == FieldKind.Message))
        {
            Refuse(field.Place, $"{field.Name}: only arrays of messages can be kept");
        }
        if (field.IsArray && field.Kind == FieldKind.Bytes)
        {
            Refuse(field.Place, $"{field.Name}: there are no arrays of bytes fields");
        }
    }

    private void RefuseDoubles<T, TKey>(List<T> all, Func<T, TKey> key, Func<T, string> why) where T : class
    {
        foreach (IGrouping<TKey, T> same in all.GroupBy(key).Where(same => same.Count() > 1))
        {
            T last = same.Last();
            Refuse(last is Message message ? message.Place : ((Field)(object)last).Place, why(last));
        }
    }

    private void Refuse(Place place, string why) => schema.Mistakes.Add(new Mistake(place, why));
}
