namespace Corvane.Ui.Binding;

/// <summary>Follows what a view publishes: <c>{"ObjectGuid": "…", "FieldName": "Level"}</c>.</summary>
public sealed class GlueSourceObservable<T>(Observable<T> observable) : GlueSourceObservableBase<T>(observable)
{
    public static GlueSourceObservable<T> ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs)
    {
        JSONCtorArgs arguments = JSONSerializer.Decode<JSONCtorArgs>(jsonCtorArgs) ?? throw new FormatException("A source names an object and what it publishes");
        EngineObject view = glueRuntime.GetEngineObject(Guid.Parse(arguments.ObjectGuid), mustExist: true)!;
        return BindingUtils.GetMemberValue(BindingUtils.GetMemberInfo(view.GetType(), arguments.FieldName), view) is Observable<T> observable
            ? new(observable)
            : throw new MissingMemberException($"{view.GetType().Name} publishes no {typeof(T).Name} '{arguments.FieldName}'");
    }

    public sealed class JSONCtorArgs
    {
        public string ObjectGuid = "";
        public string FieldName = "";
    }
}
