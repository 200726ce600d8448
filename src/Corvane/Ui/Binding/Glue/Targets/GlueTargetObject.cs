namespace Corvane.Ui.Binding;

/// <summary>Writes each value to a member of an object: <c>{"ObjectGuid": "…", "MemberName": "Tint"}</c>.</summary>
public sealed class GlueTargetObject<T>(Action<T> setMethod) : GlueTargetAction<T>(setMethod)
{
    public static GlueTargetObject<T> ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs)
    {
        JSONCtorArgs arguments = JSONSerializer.Decode<JSONCtorArgs>(jsonCtorArgs) ?? throw new FormatException("A target names an object and its member");
        EngineObject found = glueRuntime.GetEngineObject(Guid.Parse(arguments.ObjectGuid), mustExist: true)!;
        var target = new BindTarget(found, arguments.MemberName);
        BindingUtils.Check(arguments.MemberName, typeof(T), target, isInverted: false);
        return new(value => target.SetValue(value));
    }

    public sealed class JSONCtorArgs
    {
        public string ObjectGuid = "";
        public string MemberName = "";
    }
}
