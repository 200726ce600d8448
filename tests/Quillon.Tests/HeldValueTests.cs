using System.Collections.ObjectModel;

namespace Quillon.Tests;

public sealed class HeldValueTests
{
    [Fact]
    public void Observers_hear_of_changes_alone()
    {
        var speed = new Observable<float>(float.NaN);
        var heard = new List<float>();
        speed.OnValueUpdated += heard.Add;
        speed.Assign(float.NaN);
        speed.Assign(2);
        speed.Assign(2);
        speed.ValueUpdated();
        speed.OnValueUpdated -= heard.Add;
        speed.Assign(3);
        Assert.Equal([2, 2], heard);
        Assert.Equal("null", new Observable<string?>().ToString());
    }

    [Fact]
    public void Changes_inside_of_a_published_value_are_announced_until_it_is_replaced()
    {
        ObservableCollection<string> first = ["Anna"], second = [];
        var shown = new Bindable<ObservableCollection<string>> { Value = first };
        var seen = new List<int>();
        shown.AddListener(() => seen.Add(shown.Value.Count));
        first.Add("Bert");
        Assert.Contains(2, seen);

        shown.Value = second;
        seen.Clear();
        first.Add("Carla");
        Assert.Empty(seen);
    }

    /// <summary>As a panel does that a value shows, and with it a text that follows the same value.</summary>
    [Fact]
    public void Who_listens_only_during_some_changes_leaves_nothing_behind()
    {
        var shown = new Bindable<bool>();
        int heard = 0;
        Action text = () => heard++;
        shown.AddListener(() => (shown.Value ? (Action<Action>)shown.AddListener : shown.RemoveListener)(text));
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int change = 0; change < 40; change++)
        {
            shown.Value = !shown.Value;
        }
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 50_000);
        Assert.Equal(20, heard);                                        // what was under way still reaches who has just left
    }

    [Fact]
    public void Files_hold_values_of_any_enumeration()
    {
        using var heard = new Heard();
        ComponentTypes.Register(typeof(HeldValueTests).Assembly);
        string type = typeof(DayOfWeek).AssemblyQualifiedName!;
        Assert.Equal(DayOfWeek.Friday, (Enum?)Read(type, "Friday"));
        Assert.Null((Enum?)Read(type, "Doomsday"));
        Assert.Null((Enum?)Read("Calendar", "Friday"));
        Assert.Equal([$"Unable to parse Enum type ({type}) for (Doomsday).", "Could not find enum type: Calendar"], heard.Lines);
    }

    [Fact]
    public void Identifiers_are_kept_in_the_order_of_their_structure()
    {
        SerialisableGuid holder = Guid.Parse("00112233-4455-6677-8899-aabbccddeeff");
        Assert.Equal("00112233-4455-6677-8899-aabbccddeeff", holder.ToString());
        Assert.Equal(holder, new SerialisableGuid([0x33, 0x22, 0x11, 0, 0x55, 0x44, 0x77, 0x66, 0x88, 0x99, 0xaa, 0xbb, 0xcc, 0xdd, 0xee, 0xff]));
    }

    private static SerialisableEnum Read(string type, string value)
    {
        string file = Path.GetTempFileName();
        File.WriteAllText(file, $"""<Choice><Chosen m_enumType="{type}" m_enumValue="{value}"/></Choice>""");
        var choice = (Choice)AssetFolder.Read(file);
        File.Delete(file);
        return choice.Chosen!;
    }

    private sealed class Choice : DataAsset
    {
        public SerialisableEnum? Chosen { get; private set; }
    }
}
