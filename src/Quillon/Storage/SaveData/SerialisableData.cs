using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quillon;

/// <summary>Keeps a value with its actual class, so that it comes back as what it was. Only classes of the game itself are ever made.</summary>
public class SerialisableData<T> : IResolvable<SerialisableData<T>>, IJsonOnSerializing, IJsonOnDeserialized where T : class, IResolvable<T>
{
    public string TypeName = "";
    public string JSON = "";

    public SerialisableData()
    {
    }

    public SerialisableData(T? data) => Data = data;

    [JsonIgnore]
    public T? Data { get; private set; }

    public static implicit operator T?(SerialisableData<T> holder) => holder.Data;

    public virtual void ResolveConflicts(SerialisableData<T> remoteData)
    {
        if (remoteData.Data is { } remote)
        {
            Data?.ResolveConflicts(remote);
        }
    }

    void IJsonOnSerializing.OnSerializing() => (TypeName, JSON) = Data is null ? ("", "") : (NameOf(Data.GetType()), PlainJson.Write(Data, Data.GetType()));

    void IJsonOnDeserialized.OnDeserialized()
    {
        if (TypeName.Length == 0)
        {
            return;
        }
        if (ComponentTypes.FindClasses(typeof(T)).FirstOrDefault(type => NameOf(type) == TypeName) is not { } known)
        {
            QXOutput.LogError($"The save holds a '{TypeName}', which is no {typeof(T).Name} of this game");
            return;
        }
        Data = (T?)PlainJson.Read(JSON, known);
    }

    private static string NameOf(Type type) => $"{type.FullName}, {type.Assembly.GetName().Name}";
}
