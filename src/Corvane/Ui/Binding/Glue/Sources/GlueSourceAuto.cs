using Quillon.Texts;

namespace Corvane.Ui.Binding;

/// <summary>A constant of any type: <c>{"Value": 3}</c>, or an object of the scene: <c>{"ObjectGuid": "…"}</c>.</summary>
public sealed class GlueSourceAuto<T>(T value) : GlueSourceConstant<T>(value)
{
    public static GlueSourceAuto<T> ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs)
    {
        JSONCtorArgs arguments = Read<JSONCtorArgs>(jsonCtorArgs);
        if (!Guid.TryParse(arguments.ObjectGuid, out Guid guid))
        {
            return new(arguments.Value!);
        }
        EngineObject? found = glueRuntime.GetEngineObject(guid, mustExist: true);
        return found is T fitting ? new(fitting) : throw new MissingMemberException($"Value: {found} is not the correct type: {typeof(T).ConvertToCode()}");
    }

    public sealed class JSONCtorArgs
    {
        public T? Value;
        public string? ObjectGuid;
    }
}
