namespace Quillon.Tests;

/// <summary>Saves as objects, and objects that are filled from received data.</summary>
public sealed class SaveDataTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly Heard m_heard = new();
    private readonly SerialisationManager<Diary> m_manager = new();

    public SaveDataTests()
    {
        ProcessManager.ForceReset();
        ComponentTypes.Register(typeof(SaveDataTests).Assembly);
        new SceneObject("host").AddComponent<RoutineUtils>();
        ProcessManager.RegisterSystem(m_manager);
        m_host.RunFrame(0.1);
    }

    public void Dispose()
    {
        m_heard.Dispose();
        m_host.Dispose();
    }

    [Fact]
    public void A_save_is_written_once_for_each_change_and_keeps_the_classes_of_its_entries()
    {
        m_manager.DeSerialise("");
        Assert.False(m_manager.Serialise(out _));
        m_manager.SaveData!.Write("monday", "rain");
        Assert.True(m_manager.Serialise(out string? json));
        Assert.False(m_manager.Serialise(out _));
        var next = new SerialisationManager<Diary>();
        next.DeSerialise(json!);
        Assert.Equal("rain", Assert.IsType<Weather>(next.SaveData!.Days["monday"].Data).Sky);
    }

    [Fact]
    public void A_text_that_holds_nothing_begins_a_fresh_save_and_a_damaged_one_changes_nothing()
    {
        Assert.ThrowsAny<System.Text.Json.JsonException>(() => m_manager.DeSerialise("nul"));
        Assert.False(m_manager.DeSerialised);
        m_manager.DeSerialise("null");
        Assert.Empty(m_manager.SaveData!.Days);
    }

    [Fact]
    public void A_second_load_merges_and_a_foreign_class_is_never_made()
    {
        m_manager.DeSerialise("");
        Diary diary = m_manager.SaveData!;
        diary.Write("monday", "rain");
        m_manager.DeSerialise("""{ "Days": { "monday": { "TypeName": "System.IO.FileInfo, System.Private.CoreLib", "JSON": "{}" }, "sunday": { "TypeName": "System.Text.StringBuilder, System.Private.CoreLib", "JSON": "{}" } } }""");
        Assert.Same(diary, m_manager.SaveData);
        Assert.Equal("rain", ((Weather)diary.Days["monday"].Data!).Sky);
        Assert.Null(diary.Days["sunday"].Data);
        Assert.Equal(2, m_heard.Lines.Count(line => line.Contains("which is no Entry", StringComparison.Ordinal)));
    }

    [Fact]
    public void Received_data_fill_payloads_as_soon_as_that_is_allowed()
    {
        var shop = new Shop { IsOpen = false };
        int done = 0;
        using var data = JSONSerializer.Decode("""{ "owner": "Anna", "nobody": 1, "ware": "tea" }""") as JSONHashtable;
        shop.UpdateProperties(data!, new PayloadReaderJSON(), () => done++);
        shop.UpdateProperties([.. data!, KeyValuePair.Create<string, IJsonObject?>("ware", JSONString.Create("salt"))], new PayloadReaderJSON(), () => done++);
        m_host.RunFrame(0.1);
        Assert.Equal("", shop.Owner.Text);
        shop.IsOpen = true;
        m_host.RunFrame(0.1);
        Assert.Equal(("Anna", "tea salt", 1), (shop.Owner.Text, string.Join(' ', shop.Wares.Select(ware => ware.Text)), done));
    }

    [Fact]
    public void A_set_is_filled_and_emptied_as_a_list_is_and_absent_data_are_passed_over()
    {
        var shop = new Shop { IsOpen = true };
        var reader = new PayloadReaderJSON();
        shop.UpdateProperties([Guest("Anna"), Guest("Ben"), Guest("Anna")], reader);
        Assert.Equal(["Anna", "Ben"], shop.Guests.Select(guest => guest.Text).Order());
        shop.UpdateProperty(Guest("Cleo"), reader, clearIfPropertyIsCollection: true);
        Assert.Equal("Cleo", Assert.Single(shop.Guests).Text);

        int done = 0;
        shop.UpdateProperties(null, reader, () => done++, clearCollectionTypes: true);
        Assert.Equal((0, 1), (shop.Guests.Count, done));

        static KeyValuePair<string, IJsonObject?> Guest(string name) => new("guest", JSONString.Create(name));
    }

    [Fact]
    public void Steps_in_a_loop_end_by_their_condition_or_by_their_time()
    {
        int timeouts = 0, asked = 0;
        RoutineUtils.RunRoutine(new RoutineLoopWrapper(() => ++asked < 3, timeoutSeconds: 10, timeoutCallback: () => timeouts++));
        RoutineUtils.RunRoutine(new RoutineLoopWrapper(() => true, timeoutSeconds: 0.25f, timeoutCallback: () => timeouts++));
        for (int i = 0; i < 8; i++)
        {
            m_host.RunFrame(0.1);
        }
        Assert.Equal((3, 1), (asked, timeouts));
    }

    public sealed class Diary : SaveEntry<Diary>, ISaveData<Diary>
    {
        public Dictionary<string, SerialisableData<Entry>> Days = [];

        public string GameVersion { get; set; } = "";

        public long SaveTime { get; set; }

        public void Write(string day, string sky) => GetOrCreateValue<string, Entry, Weather>(Days, day).Sky = sky;

        public void ResolveConflicts(Diary remoteData) => ResolveConflicts(Days, remoteData.Days);
    }

    public abstract class Entry : IResolvable<Entry>;

    public sealed class Weather : Entry
    {
        public string Sky = "";
    }

    public sealed class Shop : PayloadPopulator
    {
        public bool IsOpen { get; set; }

        public Owner Owner { get; private set; } = new();

        public List<Ware> Wares { get; private set; } = [];

        public HashSet<Guest> Guests { get; } = new(EqualityComparer<Guest>.Create((one, other) => one?.Text == other?.Text, guest => guest.Text.Length));

        protected override bool IsSafePointToUpdateProperties => IsOpen;
    }

    public sealed class Owner : Named { public override string GetIdentifier() => "owner"; }

    public sealed class Ware : Named { public override string GetIdentifier() => "ware"; }

    public sealed class Guest : Named { public override string GetIdentifier() => "guest"; }

    public abstract class Named : PayloadJSON
    {
        public string Text { get; private set; } = "";

        public override void UpdateData(IJsonObject? newData) => Text = (newData as JSONString)?.Value ?? "";
    }
}
