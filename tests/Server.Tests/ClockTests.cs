namespace Server.Tests;

/// <summary>The server's time on a machine that sleeps, and whose clock somebody sets.</summary>
public sealed class ClockTests
{
    [Theory]
    [InlineData(8, 8)]
    [InlineData(-8, 0)]
    [InlineData(24 * 400, 0)]
    public void A_night_with_the_lid_closed_counts_but_not_for_races_and_no_other_jump_does(int jump, int counted)
    {
        var machine = new Machine();
        var clock = new GameClock(machine);
        long start = clock.Now;
        machine.Date += TimeSpan.FromHours(jump);
        machine.Running += TimeSpan.FromSeconds(1);
        Assert.Equal((1000, 1000 + (counted * 3_600_000L)), (clock.Awake - start, clock.Now - start));
        clock.Stop();
        machine.Date += TimeSpan.FromHours(1);
        Assert.Equal(1000 + (counted * 3_600_000L), clock.Now - start);
    }

    private sealed class Machine : TimeProvider
    {
        public DateTimeOffset Date { get; set; } = DateTimeOffset.UnixEpoch.AddYears(56);

        public TimeSpan Running { get; set; }

        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        public override DateTimeOffset GetUtcNow() => Date + Running;

        public override long GetTimestamp() => Running.Ticks;
    }
}
