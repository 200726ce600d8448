namespace Corvane.Ui.Binding;

/// <summary>A value of any enumeration that stands in the document: <c>{"Type": "Rarities", "Enum": "Rare"}</c>.</summary>
public sealed class GlueSourceEnum(Enum value) : GlueSourceConstant<Enum>(value)
{
    public static GlueSourceEnum ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs)
    {
        JSONCtorArgs arguments = Read<JSONCtorArgs>(jsonCtorArgs);
        return GlueClassFactory.FindType(arguments.Type) is { IsEnum: true } type
            ? new((Enum)System.Enum.Parse(type, arguments.Enum))
            : throw new TypeLoadException($"There is no enumeration {arguments.Type}");
    }

    public sealed class JSONCtorArgs
    {
        public string Type = "";
        public string Enum = "";
    }
}

/// <summary>A value of the enumeration that the document names as the source's type: <c>{"Enum": "Rare"}</c>.</summary>
public sealed class GlueSourceEnum<T>(T value) : GlueSourceConstant<T>(value) where T : struct, Enum
{
    public static GlueSourceEnum<T> ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new(Enum.Parse<T>(Read<JSONCtorArgs>(jsonCtorArgs).Enum));

    public sealed class JSONCtorArgs
    {
        public string Enum = "";
    }
}
