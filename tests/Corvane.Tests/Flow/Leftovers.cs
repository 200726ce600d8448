using System.Collections;
using System.Reflection;
using Corvane.App;
using Corvane.Data.Courses;
using Corvane.Screens.Lobby;
using Quillon;

namespace Corvane.Tests;

/// <summary>Counts everything that could hold on to a part of the game that has gone: objects, listeners, and all static lists.</summary>
internal sealed class Leftovers
{
    /// <summary>Where the compiler keeps lambdas that hold nothing, from their first use on.</summary>
    private const string Lambdas = "<>c";

    /// <summary>Keeps every asset that was seen once, and chance decides in which race that is.</summary>
    private static readonly Type s_assets = typeof(Resources);

    private readonly SortedDictionary<string, int> m_counts = [];

    private Leftovers()
    {
        foreach (Type type in new[] { typeof(Game), typeof(RoutineUtils), typeof(GameHost) }.SelectMany(known => known.Assembly.GetTypes()).Where(type => !type.ContainsGenericParameters && type.Name != Lambdas && type != s_assets))
        {
            foreach (FieldInfo field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic).Where(field => !field.IsLiteral))
            {
                if (Count(field.GetValue(null)) is { } count)
                {
                    m_counts[$"{type.FullName}.{field.Name}"] = count;
                }
            }
        }
        List<Component> all = [];
        Scenes.FindComponents(includeInactive: true, all);
        foreach (IGrouping<Type, Component> kind in all.GroupBy(component => component.GetType()))
        {
            m_counts[$"{kind.Key.Name} in scenes"] = kind.Count();
        }
    }

    /// <summary>The first look wakes classes that nobody has used yet, and their lists fill while it counts.</summary>
    public static Leftovers Now()
    {
        foreach (TrackDefinition track in TrackManager.OnOffer)
        {
            TrackMaps.Get(track);                                           // home draws them beside the game, one after the other
        }
        _ = new Leftovers();
        return new();
    }

    /// <summary>What there is more of than before.</summary>
    public IEnumerable<string> Since(Leftovers before) =>
        m_counts.Where(now => now.Value > before.m_counts.GetValueOrDefault(now.Key)).Select(now => $"{now.Key}: {before.m_counts.GetValueOrDefault(now.Key)}, then {now.Value}");

    private static int? Count(object? held) => held switch
    {
        Delegate handlers => handlers.GetInvocationList().Length,
        IDictionary table => table.Count + table.Values.OfType<Array>().Sum(array => array.Length),
        ICollection list => list.Count,
        null => 0,
        IFastAction listeners => listeners.GetInvocationListCount(),
        _ => null,
    };
}
