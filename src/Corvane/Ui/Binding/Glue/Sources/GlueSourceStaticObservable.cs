using System.Reflection;

namespace Corvane.Ui.Binding;

/// <summary>Follows what a class of the game publishes for all: <c>{"Type": "ControlMapping", "FieldName": "InputKind"}</c>.</summary>
public sealed class GlueSourceStaticObservable<T>(Observable<T> observable) : GlueSourceObservableBase<T>(observable)
{
    public static GlueSourceStaticObservable<T> ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs)
    {
        JSONCtorArgs arguments = JSONSerializer.Decode<JSONCtorArgs>(jsonCtorArgs) ?? throw new FormatException("A source names a class and what it publishes");
        Type type = ComponentTypes.Find(arguments.Type) ?? ComponentTypes.FindAsset(arguments.Type) ?? throw new TypeLoadException($"Unable to get type from: {arguments.Type}");
        return type.GetProperty(arguments.FieldName, BindingFlags.Public | BindingFlags.Static)?.GetValue(null) is Observable<T> observable
            ? new(observable)
            : throw new MissingFieldException(arguments.Type, arguments.FieldName);
    }

    public sealed class JSONCtorArgs
    {
        public string Type = "";
        public string FieldName = "";
    }
}
