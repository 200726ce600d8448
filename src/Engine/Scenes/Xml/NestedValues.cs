using System.Collections;
using System.Xml.Linq;

namespace Engine;

/// <summary>Makes what an element inside of a component or asset describes: a plain object, an asset of its own, or a list whose items name their classes.</summary>
internal static class NestedValues
{
    /// <param name="type">What the member holds.</param>
    /// <param name="element">Describes the value.</param>
    /// <param name="file">The file, for messages.</param>
    /// <param name="setMembers">Fills an object from its element.</param>
    public static object Read(Type type, XElement element, string file, Action<object, XElement> setMembers)
    {
        if (type.IsPrimitive || type.IsEnum || type.IsAbstract || type == typeof(string) || (type.IsAssignableTo(typeof(EngineObject)) && !type.IsAssignableTo(typeof(DataAsset))))
        {
            throw new ContentException(file, element, $"{element.Name.LocalName} is a {type.Name} and stands among the attributes");
        }
        if (!type.IsAssignableTo(typeof(IList)))
        {
            object made = Activator.CreateInstance(type, nonPublic: true)!;
            setMembers(made, element);
            return made;
        }
        Type itemType = type.GetElementType() ?? type.GetGenericArguments()[0];
        object[] items = [.. element.Elements().Select(item => Read(ItemType(itemType, item, file), item, file, setMembers))];
        var array = Array.CreateInstance(itemType, items.Length);
        items.CopyTo(array, 0);
        return type.IsArray ? array : Activator.CreateInstance(type, array)!;
    }

    private static Type ItemType(Type type, XElement item, string file)
    {
        string name = item.Name.LocalName;
        return type.Name.Split('`')[0] == name ? type
            : ComponentTypes.FindClasses(type).FirstOrDefault(candidate => candidate.Name == name)
            ?? throw new ContentException(file, item, $"{name} is no {type.Name}");
    }
}
