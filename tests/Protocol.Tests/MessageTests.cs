using RaceServerAPI;
using Tarvo.Enums;

namespace Protocol.Tests;

public class MessageTests
{
    [Fact]
    public void Every_message_comes_back_as_it_was_sent_and_knows_its_length()
    {
        var random = new Random(7);
        foreach (Type type in typeof(NetworkBuffer).Assembly.GetTypes().Where(type => typeof(EncodableMessage).IsAssignableFrom(type) && !type.IsAbstract))
        {
            var message = (EncodableMessage)Samples.Fill(type, random);
            byte[] bytes = message.encode();
            var copy = (EncodableMessage)Activator.CreateInstance(type)!;
            var buffer = new NetworkBuffer(bytes);
            ((DecodableMessage)copy).decodeInto(ref buffer);
            Assert.Equal(bytes, copy.encode());
        }
    }

    [Theory]
    [InlineData(typeof(StateServerApi.PlayerState))]
    [InlineData(typeof(ClientDataApi.GameDefinitions))]
    [InlineData(typeof(RunningClientUpdate))]
    public void Decoding_allocates_nothing_but_the_result(Type type)
    {
        byte[] bytes = ((EncodableMessage)Samples.Fill(type, new Random(3))).encode();
        var result = (DecodableMessage)Activator.CreateInstance(type)!;
        long allocated = Samples.MemoryOf(Decode);
        Assert.Equal(Samples.SizeOfParts(result), allocated);

        void Decode()
        {
            var buffer = new NetworkBuffer(bytes);
            result.decodeInto(ref buffer);
        }
    }

    [Fact]
    public void The_pool_hands_out_twenty_and_leaves_further_ones_outside()
    {
        PlayerSnapshot.PoolResize(20);
        PlayerSnapshot[] all = [.. Enumerable.Range(0, 21).Select(_ => PlayerSnapshot.PoolAcquire())];
        Assert.Equal(21, all.Distinct().Count());
        Assert.Equal(20, PlayerSnapshot.PoolNumAcquired());
        all[20].PoolRelease();
        Assert.Equal(20, PlayerSnapshot.PoolNumAcquired());
        all[3].PoolRelease();
        all[3].PoolRelease();
        Assert.Same(all[3], PlayerSnapshot.PoolAcquire());
        PlayerSnapshot.PoolResize(20);
    }

    [Fact]
    public void The_dispatcher_sends_each_frame_where_somebody_listens()
    {
        var events = new List<string>();
        var dispatcher = new Dispatcher();
        byte[] body = new PlayerSnapshot().encode();
        Dispatch(PlayerSnapshot.ID, body);
        dispatcher.OnUnhandledPacket += (int type, ref NetworkBuffer _) => events.Add($"unhandled {type}");
        dispatcher.OnDispatchError += (Exception failure, int _, ref NetworkBuffer _) => events.Add(failure.GetType().Name);
        Dispatch(PlayerSnapshot.ID, body);
        Dispatch(12345, body);
        dispatcher.OnUnknownPacket += (int type, ref NetworkBuffer _) => events.Add($"unknown {type}");
        dispatcher.OnPlayerSnapshot += _ => events.Add("snapshot");
        Dispatch(12345, body);
        Dispatch(Login.ID, body);
        Dispatch(PlayerSnapshot.ID, body);
        Dispatch(PlayerSnapshot.ID, [3, 0, 2, 0]);
        Assert.Equal([$"unhandled {PlayerSnapshot.ID}", "unhandled 12345", "unknown 12345", $"unknown {Login.ID}", "snapshot", "IndexOutOfRangeException"], events);
        Assert.False(dispatcher.TriggerOnServerClock(new ServerClock()));

        void Dispatch(int type, byte[] bytes)
        {
            var buffer = new NetworkBuffer(bytes);
            dispatcher.Dispatch(type, ref buffer);
        }
    }

    /// <summary>They come twenty times a second, and nothing of one update may be seen in the next.</summary>
    [Fact]
    public void Where_racers_are_is_read_into_the_same_objects()
    {
        RunningServerUpdate? seen = null;
        var dispatcher = new Dispatcher();
        dispatcher.OnRunningServerUpdate += update => seen = update;
        byte[] update = new RunningServerUpdate { Snapshots = [new PlayerSnapshot { PlayerIndex = 1, Speed = 7 }, new PlayerSnapshot { PlayerIndex = 2 }, null] }.encode();
        Dispatch(new RunningServerUpdate { Snapshots = [new PlayerSnapshot { PlayerIndex = 3 }, new PlayerSnapshot { Speed = 9 }, null], Inboxes = [] }.encode());
        Assert.Equal(0, Samples.MemoryOf(() => Dispatch(update)));
        Assert.Equal(update, seen!.encode());
        Dispatch([]);
        Assert.Null(seen.Snapshots);

        void Dispatch(byte[] bytes)
        {
            var buffer = new NetworkBuffer(bytes);
            dispatcher.Dispatch(RunningServerUpdate.ID, ref buffer);
        }
    }

    [Fact]
    public void Names_and_values_of_enumerations_lead_to_each_other()
    {
        Assert.Equal(-438963992, (int)ChestStatus.Locked);
        Assert.Equal("Zephro", Characters.Zephro.GetString());
        Assert.Equal("0x0000002A", ((Characters)42).GetString());
        Assert.Equal("0xFFFFFFFE", ((Characters)(-2)).GetString());
        Assert.True(EnumExtensions.TryParse("zephRO", out Characters zephro) && zephro == Characters.Zephro);
        Assert.False(EnumExtensions.TryParse("0x0000002A", out Characters _));
        Assert.Equal(0, EnumExtensions.EventsEnumCount);
        EnumExtensions.AddEventsEnumString("Spring", (Events)7);
        Assert.Equal("Spring", ((Events)7).GetString());
        EnumExtensions.ResetEventsEnumStrings();
        Assert.Equal("0x00000007", ((Events)7).GetString());
        Assert.Equal(1, EnumExtensions.EventsEnumCount);
        Assert.DoesNotContain((Events)7, EnumExtensions.Values<Events>());      // whoever lists all events asks for none that nobody knows
        EnumExtensions.ResetEventsEnumStrings();
    }
}
