using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Tarvo.Enums;

/// <summary>The names of enumeration values, and the values of names. Each enumeration has its own table, which the generator names after it.</summary>
public static partial class EnumExtensions
{
    /// <summary>The name of a value; one that is not declared reads as its number, such as "0x0000002A".</summary>
    public static string GetString<T>(this T value) where T : struct, Enum => Names<T>.Table.GetString(value);

    /// <summary>All values with a name, in declared order.</summary>
    public static IReadOnlyCollection<T> Values<T>() where T : struct, Enum => Names<T>.Table.Values;

    /// <summary>Finds the value of a declared name, whatever its case.</summary>
    public static bool TryParse<T>(string name, out T value) where T : struct, Enum => Names<T>.Table.TryParse(name, out value);

    /// <summary>Names a track that only the game's content knows.</summary>
    public static void AddTracksEnumString(string key, Tracks value) => TracksEnumToString.Add(key, value);

    public static void ResetTracksEnumStrings() => TracksEnumToString.Reset();

    /// <summary>Names an event that only the game's content knows.</summary>
    public static void AddEventsEnumString(string key, Events value) => EventsEnumToString.Add(key, value);

    public static void ResetEventsEnumStrings() => EventsEnumToString.Reset();

    /// <summary>The names of one enumeration.</summary>
    private sealed class Names<T> where T : struct, Enum
    {
        public static readonly Names<T> Table = new();

        /// <summary>What undeclared values read as. Any thread may ask for one.</summary>
        private readonly ConcurrentDictionary<T, string> m_numbers = new();
        private readonly Dictionary<string, T> m_values = new(StringComparer.OrdinalIgnoreCase);
        private Dictionary<T, string> m_names = [];

        private Names() => Reset();

        /// <summary>How many values have been named, undeclared ones included.</summary>
        public int Count => m_names.Count + m_numbers.Count;

        public IReadOnlyCollection<T> Values => m_names.Keys;

        public static Dictionary<T, string> GenerateDefault(IEqualityComparer<T>? comparer = null) =>
            new(typeof(T).GetFields(BindingFlags.Public | BindingFlags.Static).Select(static member => KeyValuePair.Create((T)member.GetValue(null)!, member.Name)), comparer);

        public string GetString(T value) =>
            m_names.TryGetValue(value, out string? name) ? name : m_numbers.GetOrAdd(value, static undeclared => $"0x{Unsafe.BitCast<T, int>(undeclared):X8}");

        public bool TryParse(string name, out T value) => m_values.TryGetValue(name, out value);

        public void Add(string name, T value)
        {
            m_numbers.TryRemove(value, out _);
            m_names[value] = name;
            m_values[name] = value;
        }

        public void Reset()
        {
            m_numbers.Clear();
            m_values.Clear();
            m_names = GenerateDefault();
            foreach ((T value, string name) in m_names)
            {
                m_values[name] = value;
            }
        }
    }
}
