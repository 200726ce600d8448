using System.Reflection;
using System.Runtime.CompilerServices;

namespace Tarvo.Enums;

/// <summary>The names of enumeration values, and the values of names.</summary>
public static class EnumExtensions
{
    /// <summary>The name of a value; one that is not declared reads as its number, such as "0x0000002A".</summary>
    public static string GetString<T>(this T value) where T : struct, Enum =>
        Names<T>.OfValue.TryGetValue(value, out string? name) ? name : $"0x{Unsafe.BitCast<T, int>(value):X8}";

    /// <summary>How many names the enumeration has.</summary>
    public static int Count<T>() where T : struct, Enum => Names<T>.OfValue.Count;

    /// <summary>All values with a name, in declared order.</summary>
    public static IReadOnlyCollection<T> Values<T>() where T : struct, Enum => Names<T>.OfValue.Keys;

    /// <summary>Finds the value of a declared name, whatever its case.</summary>
    public static bool TryParse<T>(string name, out T value) where T : struct, Enum => Names<T>.ToValue.TryGetValue(name, out value);

    /// <summary>Names a track that only the game's content knows.</summary>
    public static void AddTracksEnumString(string key, Tracks value) => Names<Tracks>.Add(key, value);

    public static void ResetTracksEnumStrings() => Names<Tracks>.Reset();

    /// <summary>Names an event that only the game's content knows.</summary>
    public static void AddEventsEnumString(string key, Events value) => Names<Events>.Add(key, value);

    public static void ResetEventsEnumStrings() => Names<Events>.Reset();

    private static class Names<T> where T : struct, Enum
    {
        public static readonly Dictionary<T, string> OfValue = [];
        public static readonly Dictionary<string, T> ToValue = new(StringComparer.OrdinalIgnoreCase);

        static Names() => Reset();

        public static void Add(string name, T value)
        {
            OfValue[value] = name;
            ToValue[name] = value;
        }

        public static void Reset()
        {
            OfValue.Clear();
            ToValue.Clear();
            foreach (FieldInfo member in typeof(T).GetFields(BindingFlags.Public | BindingFlags.Static))
            {
                Add(member.Name, (T)member.GetValue(null)!);
            }
        }
    }
}
