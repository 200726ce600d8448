using System.Reflection;

namespace Quillon.Tests;

/// <summary>The framework's JSON: its dialect, hostile text, and records that come back as they were.</summary>
public class JsonTests
{
    private const string Document = """{"name":"Zephro","speed":50.5,"laps":[1,2,null,true],"map":{"TokenDictionaryKey":"TokenDictionaryValue", 7:"seven"},"none":null}""";

    private enum Weather { Clear, Rain }

    private static int UsedNodes => ObjectPool<JSONHashtable>.UsedObjectCount + ObjectPool<JSONDictionary>.UsedObjectCount + ObjectPool<JSONArray>.UsedObjectCount
        + ObjectPool<JSONString>.UsedObjectCount + ObjectPool<JSONLong>.UsedObjectCount + ObjectPool<JSONDouble>.UsedObjectCount + ObjectPool<JSONBool>.UsedObjectCount;

    [Theory]
    [InlineData("[1 2 3]", "[1, 2, 3]")]
    [InlineData("[,1,,2,]", "[1, 2]")]
    [InlineData("[12, 12.0, 1e5, 1.5e3]", "[12, 12, 100000, 1500]")]
    [InlineData("[-, 1e-5]", "[\"-\", \"1e-5\"]")]
    [InlineData("trueabc", "true")]
    [InlineData("\"\\u00e9/\"", "\"\\u00e9/\"")]
    [InlineData("\"a\\qb\"", "\"ab\"")]
    [InlineData("0.123456", "0.1235")]
    [InlineData("{\"a\\\"b\": [null]} rest", "{\"a\\\"b\":[null]}")]
    public void The_dialect_is_read_and_written(string text, string written)
    {
        IJsonObject? node = JSONSerializer.Decode(text, out bool success);
        Assert.True(success);
        Assert.Equal(written, JSONSerializer.Encode(node));
        node!.Release();
    }

    [Theory]
    [InlineData("")]
    [InlineData("  ")]
    [InlineData("[1")]
    [InlineData("[trueabc]")]
    [InlineData("+1")]
    [InlineData(".5")]
    [InlineData("{\"a\" 1}")]
    [InlineData("{\"a\":1,\"a\":2}")]
    [InlineData("{a:1}")]
    [InlineData("{1:1}")]
    [InlineData("{a\":1}")]
    [InlineData("\"\\u00x9\"")]
    public void Faulty_text_gives_a_failure_and_leaves_nothing_behind(string text)
    {
        int used = UsedNodes;
        Assert.Null(JSONSerializer.Decode(text, out bool success));
        Assert.False(success);
        Assert.Equal(used, UsedNodes);
    }

    [Fact]
    public void Text_cut_off_anywhere_gives_a_failure()
    {
        int used = UsedNodes;
        for (int length = 0; length < Document.Length; length++)
        {
            Assert.Null(JSONSerializer.Decode(Document[..length], out bool success));
            Assert.False(success);
        }
        Assert.Null(JSONSerializer.Decode(new string('[', 100_000), out _));
        Assert.Null(JSONSerializer.Decode(string.Concat(Enumerable.Repeat("{\"a\":", 100_000)), out _));
        Assert.Equal(used, UsedNodes);
    }

    [Fact]
    public void Maps_come_back_as_they_were_however_often()
    {
        string text = Document;
        for (int round = 0; round < 5; round++)
        {
            IJsonObject node = JSONSerializer.Decode(text)!;
            text = JSONSerializer.Encode(node)!;
            node.Release();
        }
        using var table = (JSONHashtable)JSONSerializer.Decode(text)!;
        Assert.Equal(1, Assert.IsType<JSONDictionary>(table.Get("map")).Count);
        Assert.Equal((50.5f, 1, 0), (table.GetFloat("speed"), table.GetArray("laps")!.TryGetIntFromIndex(0, out int lap) ? lap : -1, table.GetInt("speed")));
    }

    [Fact]
    public void Records_are_written_and_filled()
    {
        const BindingFlags fields = BindingFlags.Instance | BindingFlags.Public;
        var record = new Race
        {
            Name = "Mire\nvale",
            Weather = Weather.Rain,
            Lap = 3,
            Fee = 2.5m,
            Step = 1e-5f,
            Place = new(1, 2, 3),
            Times = { [7] = 61.25 },
            Objects = { new Pad { X = 1.5f, Boost = 9 }, new Thing { X = 2 } },
        };
        string text = JSONSerializer.Encode(record, fields)!.Replace("{\"Boost\"", "{\"typeOf\":\"Pad\", \"Boost\"", StringComparison.Ordinal);
        Race read = JSONSerializer.Decode<Race>(text, fields)!;
        Assert.Equal((record.Name, record.Weather, record.Lap, record.Fee, record.Step, record.Place), (read.Name, read.Weather, read.Lap, read.Fee, read.Step, read.Place));
        Assert.Equal(61.25, read.Times[7]);
        Assert.Equal(9, Assert.IsType<Pad>(read.Objects[0]).Boost);
        Assert.Equal([1.5f, 2], read.Objects.Select(thing => thing.X));
    }

    [Fact]
    public void Values_that_fit_nothing_leave_a_record_whole()
    {
        using var heard = new Heard();
        int used = UsedNodes;
        Race read = JSONSerializer.Decode<Race>("""{"Name":{"a":1},"Weather":"Fog","Lap":"x","Fee":1.0e99,"Times":[1],"Objects":[null,{"typeOf":"Race"},5],"Laps":[1,null,"x"],"Shape":{}}""")!;
        Assert.Equal((null, Weather.Clear, 0, 0, 0, null), (read.Name, read.Weather, read.Lap, read.Fee, read.Times.Count, read.Shape));
        Assert.Equal([null, typeof(Thing), null], read.Objects.Select(thing => thing?.GetType()));
        Assert.Equal([1, 0, 0], read.Laps);
        Assert.Equal(used, UsedNodes);
    }

    [Fact]
    public void A_record_owns_the_nodes_that_it_holds()
    {
        Race read = JSONSerializer.Decode<Race>("""{"Extra":{"a":[1]}}""")!;
        JSONSerializer.Decode("""{"b":[2,3],"c":{}}""")!.Release();
        Assert.Equal("""{"a":[1]}""", JSONSerializer.Encode(read.Extra));
        read.Extra!.Release();
    }

    private abstract class Shape;

    private class Thing
    {
        public float X;
    }

    private sealed class Pad : Thing
    {
        public int Boost;
    }

    private sealed class Race
    {
        public string Name = "";
        public Weather Weather;
        public short Lap;
        public decimal Fee;
        public float Step;
        public System.Numerics.Vector3 Place;
        public JSONHashtable? Extra = null;
        public Shape? Shape = null;
        public List<int> Laps = [];
        public Dictionary<int, double> Times = [];
        public List<Thing> Objects = [];
    }
}
