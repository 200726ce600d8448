namespace Corvane.Ui.Binding;

/// <summary>A value of an enumeration that stands in the document: <c>{"Enum": "Rare"}</c>.</summary>
public sealed class GlueSourceEnum<T>(T value) : GlueSourceConstant<T>(value) where T : struct, Enum
{
    public static GlueSourceEnum<T> ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new(Enum.Parse<T>(Read<JSONCtorArgs>(jsonCtorArgs).Enum));

    public sealed class JSONCtorArgs
    {
        public string Enum = "";
    }
}
