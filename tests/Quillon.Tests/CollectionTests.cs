/*
 * Pins down the edge cases of the collection helpers: searches, list and array edits, walks over
 * changing lists, enum masks, typed storages, two-way lookups and dictionaries that are saved.
 * Most tests work on plain values in memory. The one on tables from files registers this
 * assembly's components, starts a GameHost, writes a scene to a temporary folder and loads it
 * back, in that order.
 */
using Engine;
using Quillon.Collections;
using Quillon.Graphs;

namespace Quillon.Tests;

public sealed class CollectionTests
{
    /// <summary>
    /// The gap before Five makes a mask of the values differ from a mask of the bits they number.
    /// </summary>
    private enum Small { Zero, One, Two, Five = 5 }

    private enum Other { Uno = 1 }

    /// <summary>
    /// A missing value gives the complement of the index where it belongs: 2 belongs at index 1,
    /// and ~1 is -2.
    /// </summary>
    [Theory]
    [InlineData(3, 1)]
    [InlineData(0, -1)]
    [InlineData(2, -2)]
    [InlineData(4, -3)]
    [InlineData(6, -4)]
    public void BinarySearchTellsWhereAValueBelongs(int value, int place) => Assert.Equal(place, ReadOnlyListExtensions.BinarySearch([1, 3, 5], value));

    /// <summary>
    /// The flag matters just for ties: 25 is as near to 20 as to 30. Values outside the list get
    /// its first or last element.
    /// </summary>
    [Theory]
    [InlineData(24, false, 20)]
    [InlineData(26, false, 30)]
    [InlineData(25, false, 20)]
    [InlineData(25, true, 30)]
    [InlineData(5, true, 10)]
    [InlineData(35, false, 30)]
    public void TheNearerNeighbourIsFound(int value, bool up, int nearest) => Assert.Equal(nearest, ReadOnlyListExtensions.BinarySearchClosest([10, 20, 30], value, (a, b) => a - b, up));

    [Fact]
    public void ListsAreEdited()
    {
        List<char> list = ['a', 'b', 'c', 'd'];
        // The last element fills the gap, so nothing is shifted but the order changes: a, b, c, d
        // becomes a, d, c.
        Assert.Equal('b', list.SwapAndPop(1));
        Assert.Equal("adc", string.Concat(list));
        Assert.Equal('c', list.Pop());
        Assert.False(list.AddUnique('a'));
        // One new element is enough for true, though 'a' and the second 'x' are turned down.
        Assert.True(list.AddUniqueFromRange(['a', 'x', 'x']));
        Assert.Equal("adx", string.Concat(list));
        // The lowest score wins, and an empty list gives the default value.
        Assert.Equal(-3, CollectionUtils.BestMatch([5, -3, 3, 7], score => score));
        Assert.Equal(0, CollectionUtils.BestMatch(Array.Empty<int>(), score => score));
        var seen = new HashSet<int> { 1 };
        // The set already holds 1, yet that is no duplicate: it is emptied before the search, so
        // callers can reuse it.
        Assert.False(CollectionUtils.ContainsDuplicates([1, 2, 3], seen));
        Assert.True(CollectionUtils.ContainsDuplicates([1, 2, 1], seen));
    }

    [Fact]
    public void ArraysAndMapsAreReplacedOnlyWhenTheyMustBe()
    {
        int[] array = [1, 2, 3], same = array;
        // Adding nothing keeps the same array instance; other edits put a new one into the
        // variable.
        ArrayUtils.AddRange(ref array, []);
        Assert.Same(same, array);
        ArrayUtils.RemoveAt(ref array, 1);
        Assert.Equal([1, 3], array);
        Assert.Throws<ArgumentOutOfRangeException>(() => ArrayUtils.RemoveAt(ref array, 2));
        Assert.Equal([Small.Zero, Small.Two], new[] { 0, 2 }.Convert<int, Small>());
        Assert.False(new[] { "1", "x" }.TryConvert<string, int>(out _));

        var map = new Dictionary<string, List<int>?> { ["none"] = null };
        // A key that is present with null stays null. Just a missing key gets a new list, which is
        // stored, so the second call finds the same one.
        Assert.Null(map.TryGetOrNew("none"));
        Assert.Same(map.TryGetOrNew("new"), map.TryGetOrNew("new"));
        map.RemoveAll(entry => entry.Value is null);
        Assert.Equal(["new"], map.Keys);
    }

    [Fact]
    public void WalksSeeWhatChangesMeanwhile()
    {
        var list = new LinkedList<int>([1, 2, 3]);
        var seen = new List<int>();
        foreach (LinkedListNode<int> node in list.Nodes())
        {
            seen.Add(node.Value);
            if (node.Value == 2)
            {
                list.AddLast(4);
                // Removing a node clears its link to the next. The walk reads that link after the
                // loop body, so it ends here and sees neither 3 nor 4.
                list.Remove(node);
            }
        }
        Assert.Equal([1, 2], seen);
        Assert.Equal([4, 3, 1], LinkedListExtensions.Reverse(list));

        var log = new List<string>();
        foreach ((int number, int letter) in IEnumerableExtensions.Zip(Tell("a", 2), Tell("b", 1)))
        {
            log.Add($"{number}{letter}");
        }
        // "b" runs out while "a" already stands at its second number. "a" logs its end because Zip
        // disposes it, which runs the finally block.
        Assert.Equal(["11", "b ends", "a ends"], log);

        IEnumerable<int> Tell(string name, int count)
        {
            try
            {
                for (int i = 1; i <= count; i++)
                {
                    yield return i;
                }
            }
            finally
            {
                log.Add($"{name} ends");
            }
        }
    }

    [Fact]
    public void EnumerationsBecomeMasks()
    {
        // AllSelected joins the values, 0 | 1 | 2 | 5 = 7. AllSelectedNonFlags takes each value as
        // a bit number: 1 + 2 + 4 + 32 = 0x27.
        Assert.Equal((7, 0x27, 32), (BitFlags32.AllSelected<Small>(), BitFlags32.AllSelectedNonFlags<Small>(), BitFlags32.SelectFlag(Small.Five)));
        // Conversion goes by number, not name: Other has a 1 but no 2.
        Assert.True(EnumUtilities.TryConvertEnum(Small.One, out Other other) && other == Other.Uno);
        Assert.False(EnumUtilities.TryConvertEnum(Small.Two, out other));
        Assert.Equal(Small.Five, EnumUtilities.SafeParse("none", Small.Five));
    }

    [Fact]
    public void StoragesKeepOneTypeAPlace()
    {
        var storage = new DynamicStorage();
        // A missing number starts at 0, or at the start value given, and the sum is stored.
        Assert.Equal(5, storage.AdjustValue<int>("count", 5));
        Assert.Equal(7, storage.AdjustValue<int>("count", 2));
        Assert.Equal(0, storage.GetValue<int>("other", 0, storeDefault: false));
        Assert.False(storage.HasValue("other"));
        Assert.Throws<InvalidCastException>(() => storage.GetValue<float>("count"));
        // The sum wraps around: 32767 + 1 becomes -32768 without an exception.
        Assert.Equal(short.MinValue, storage.AdjustValue<short>("short", 1, short.MaxValue));
        // The second factory would throw, which shows that it isn't run once the value exists.
        Assert.Same(storage.GetOrCreate<List<int>>("list"), storage.GetOrCreate<List<int>>("list", () => throw new InvalidOperationException()));
        Assert.True(storage.TryRemoveValue<List<int>>("list", out _));
        Assert.False(storage.TryRemoveValue<List<int>>("list", out _));
        int atClear = 0;
        storage.ClearStorage += cleared => atClear = cleared.GetCollection().Count;
        storage.Clear();
        // ClearStorage is raised before the storage is emptied, so its handler still sees "count"
        // and "short".
        Assert.Equal((2, 0), (atClear, storage.GetCollection().Count));
        Assert.Equal(new DynamicIdentifier("count"), new DynamicIdentifier(new DynamicIdentifier("count").Id));
    }

    [Fact]
    public void LookupsGoBothWays()
    {
        var lookup = new GenericLookup<string>();
        lookup.Track("kart", 4);
        lookup.Track("kart", 'x');
        Assert.True(lookup.TryGet(4, out IReadOnlyCollection<char>? letters));
        // The type the value has at run time decides, not the declared one, so 'y' joins the
        // characters. The collection handed out earlier is a live view and shows it.
        lookup.Track<object>("kart", 'y');
        Assert.Equal(['x', 'y'], letters!);
        // 4 was tracked under "kart", but naming another key still removes it in both directions.
        lookup.Untrack("other", 4);
        Assert.False(lookup.TryGet(4, out string? _));
        Assert.True(lookup.TryGet<int>("kart", out IReadOnlyCollection<int>? numbers));
        Assert.Empty(numbers);
        // A value belongs to one key at a time, and 'x' is already with "kart".
        Assert.Throws<ArgumentException>(() => lookup.Track("other", 'x'));
    }

    [Fact]
    public void TablesFromFilesKeepTheFirstOfEachKey()
    {
        ComponentTypes.Register(typeof(CollectionTests).Assembly);
        string folder = Directory.CreateTempSubdirectory().FullName;
        using var host = new GameHost();
        Directory.CreateDirectory(Path.Combine(folder, "scenes"));
        // The reference #till goes by id, so it leads to the drawer and not to the object named
        // till. The drawer comes later in the file, and the reference is still filled.
        File.WriteAllText(Path.Combine(folder, "scenes", "shop.xml"), """
            <Scene><Object name="till"><PriceList><Prices><m_listKVPs>
              <SerializableKeyValuePair m_key="Two" m_value="#till"/>
              <SerializableKeyValuePair m_key="Two"/>
              <SerializableKeyValuePair m_key="Five"/>
            </m_listKVPs></Prices></PriceList></Object><Object id="till" name="drawer"/></Scene>
            """);
        Scenes.Source = new SceneFolder(folder);

        SerializableDictionary<Small, SceneObject?> prices = Scenes.Load("shop").Roots[0].GetComponent<PriceList>()!.Prices;

        Assert.Equal([Small.Two, Small.Five], prices.Keys);
        Assert.Equal("drawer", prices[Small.Two]?.Name);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void WhatIsStoredAsAnotherTypeMustBeOfIt()
    {
        var names = new SerializableDictionary<object, string, object, string> { ["a"] = "x", [5] = "y", ["b"] = 6 };
        var lists = new SerializableDictionaryKvpList<object, string, object, string>();
        lists.Set(new Dictionary<object, object?[]> { ["a"] = ["x", 7], [5] = ["y"] });
        // An entry whose key isn't a string is dropped, while a value that isn't one becomes null
        // under its key: 5 vanishes and "b" stays.
        names.Serialize();
        lists.Serialize();
        names.Clear();
        names.Deserialize();
        lists.Deserialize();
        Assert.Equal([new("a", "x"), new("b", null)], names);
        Assert.Equal(["x", null], Assert.Single(lists).Value);
    }

    private sealed class PriceList : Component
    {
        public SerializableDictionary<Small, SceneObject?> Prices { get; set; } = [];
    }
}
