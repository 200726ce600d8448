namespace Protocol.Tests;

/// <summary>Bytes from outside may be anything: they decode, or they fail in the one way that callers expect.</summary>
public class HostileInputTests
{
    private static readonly int s_rounds = int.Parse(Environment.GetEnvironmentVariable("FUZZ_ROUNDS") ?? "3000", System.Globalization.CultureInfo.InvariantCulture);

    [Theory]
    [InlineData("ClientDataApi.GameDefinitions")]
    [InlineData("ClientDataApi.LocalisationDefinitions")]
    [InlineData("ClientDataApi.EventScheduleList")]
    [InlineData("ClientDataApi.SeasonSchedules")]
    [InlineData("ClientDataApi.ClientSettingsGroupList")]
    [InlineData("ClientDataApi.EventDefinition")]
    [InlineData("StateServerApi.Result")]
    [InlineData("StateServerApi.PlayerState")]
    public void Random_and_damaged_bytes_fail_in_one_way_and_allocate_little(string root) =>
        Attack(typeof(NetworkBuffer).Assembly.GetType(root, throwOnError: true)!, s_rounds);

    [Fact]
    public void So_does_every_message_of_a_race()
    {
        Type[] messages = [.. typeof(NetworkBuffer).Assembly.GetTypes().Where(type => type.Namespace == "RaceServerAPI" && typeof(DecodableMessage).IsAssignableFrom(type))];
        Assert.Equal(50, messages.Length);
        foreach (Type message in messages)
        {
            Attack(message, s_rounds / 10);
        }
    }

    private static void Attack(Type type, int rounds)
    {
        var random = new Random(1);
        byte[] sample = ((EncodableMessage)Samples.Fill(type, random)).encode();
        for (int round = 0; round < rounds; round++)
        {
            byte[] bytes = round % 2 == 0 ? Damaged(sample, random) : Noise(random);
            long before = GC.GetAllocatedBytesForCurrentThread();
            try
            {
                var buffer = new NetworkBuffer(bytes);
                ((DecodableMessage)Activator.CreateInstance(type)!).decodeInto(ref buffer);
            }
            catch (IndexOutOfRangeException)
            {
                // the way in which input is refused
            }
            long allocated = GC.GetAllocatedBytesForCurrentThread() - before;
            Assert.True(allocated < 10_000 + (1000L * bytes.Length), $"{bytes.Length} bytes made the decoder allocate {allocated}");
        }
    }

    [Fact]
    public void A_count_beyond_the_remaining_bytes_is_refused_before_anything_is_allocated()
    {
        byte[] huge = [0xFF, 0xFF, 0xFF, 0xFF, 0x07];
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Throws<IndexOutOfRangeException>(() => new NetworkBuffer(huge).readInt64Array());
        Assert.Throws<IndexOutOfRangeException>(() => new NetworkBuffer(huge).readString());
        Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 100_000);
    }

    [Fact]
    public void Noise_in_a_text_costs_only_the_letters_that_it_hit() => Assert.Equal("a\uFFFD(", new NetworkBuffer([4, 0x61, 0xC3, 0x28]).readString());

    /// <summary>Empty messages cost a byte each to send: they may not fill the memory of whoever reads them.</summary>
    [Fact]
    public void Thousands_of_empty_messages_are_refused_and_a_few_hundred_are_not()
    {
        Assert.Equal(400, RaceServerAPI.RunningServerUpdate.decode(Update(400)).Snapshots!.Length);
        byte[] flood = Update(200_000);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Throws<IndexOutOfRangeException>(() => RaceServerAPI.RunningServerUpdate.decode(flood));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 20L * flood.Length);

        static byte[] Update(int count) =>
            new RaceServerAPI.RunningServerUpdate { Snapshots = [.. Enumerable.Range(0, count).Select(_ => new RaceServerAPI.PlayerSnapshot())] }.encode();
    }

    private static byte[] Damaged(byte[] sample, Random random)
    {
        var bytes = (byte[])sample.Clone();
        for (int i = bytes.Length == 0 ? 0 : random.Next(1, 6); i > 0; i--)
        {
            bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
        }
        return bytes[..random.Next(bytes.Length + 1)];
    }

    private static byte[] Noise(Random random)
    {
        var bytes = new byte[random.Next(200)];
        random.NextBytes(bytes);
        return bytes;
    }
}
