using System.Reflection;

namespace Quillon.Tests;

/// <summary>Makes components whose fields are set before they wake, as scene files do.</summary>
internal static class Authored
{
    public static T Add<T>(string name, params (string Field, object Value)[] fields) where T : Component, new()
    {
        var place = new SceneObject(name);
        place.SetActive(false);
        T component = place.AddComponent<T>();
        foreach ((string field, object value) in fields)
        {
            ((FieldInfo)ComponentTypes.FindMember(typeof(T), field)!).SetValue(component, value);
        }
        place.SetActive(true);
        return component;
    }
}
