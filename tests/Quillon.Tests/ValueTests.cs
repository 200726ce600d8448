namespace Quillon.Tests;

public class ValueTests
{
    [Fact]
    public void Dates_and_milliseconds_turn_into_one_another()
    {
        Assert.Equal(DateTime.UnixEpoch, TimeUtils.FromUnixTime(0));
        Assert.True(TimeUtils.TryGetFromUnixTime(-62135596800000, out DateTime first));
        Assert.Equal(DateTime.MinValue, first);
        Assert.False(TimeUtils.TryGetFromUnixTime(long.MaxValue, out _));
        Assert.Equal([2, 2, 0], new long[] { 15000, 25000, 4000 }.Select(ticks => TimeUtils.ToUnixTimeMs(TimeUtils.Epoch.AddTicks(ticks))));
        Assert.Equal([1, 0], new[] { 1999, -1 }.Select(ms => TimeUtils.ToUnixTimeSeconds(TimeUtils.Epoch.AddMilliseconds(ms))));
        Assert.False(TimeUtils.DateFromString("1/2/2024", out _));
        Assert.True(TimeUtils.DateFromString("01/02/2024", out DateTime february));
        Assert.Equal(2, february.Month);
        Assert.Equal("18/12/2026 14:05", TimeUtils.DateTimeToStringInvariant(new DateTime(2026, 12, 18, 14, 5, 0)));
        Assert.Equal((1, -1), (TimeUtils.DeltaSecondsToMilliseconds(0.0015f), TimeUtils.SecondsToMilliseconds(-0.0015)));
    }

    [Fact]
    public void The_next_refresh_comes_today_or_tomorrow()
    {
        var day = new DateTime(2026, 12, 22, 0, 0, 0, DateTimeKind.Utc);
        const int hour = TimeUtils.MillisecondsPerHour;
        Assert.Equal(day.AddHours(25), TimeUtils.GetNextDatePastUtcMidnight(day.AddHours(1), hour));
        Assert.Equal(day.AddHours(1), TimeUtils.GetNextDatePastUtcMidnight(day.AddHours(1).AddMilliseconds(-1), hour));
        Assert.False(TimeUtils.HasTimePassedThresholdSinceLastCheck(5, 5, 6));
        Assert.True(TimeUtils.HasTimePassedThresholdSinceLastCheck(4, 5, 5));
    }

    [Fact]
    public void Flags_are_set_by_mask_and_by_place()
    {
        BitFlags32 flags = 0b101;
        Assert.True(flags.IsSet(0) && flags.IsSet(0b100) && flags.IsAnySet(0b110) && !flags.IsSet(0b110) && !flags.IsAllSet(0b100));
        flags.SetIndex(-1, true);
        Assert.True(flags.IsIndexSet(31) && flags.IsIndexSet(32));
        var many = new BitFlags(40);
        many.SetIndex(39, true);
        Assert.True(many.IsIndexSet(39) && !many.IsIndexSet(7));
        Assert.Equal([0, 1 << 7], many.Select(word => word.ToInt()));
    }

    [Fact]
    public void Ranges_and_trees_answer()
    {
        var levels = new IntervalList<int, string>();
        levels.Add(0, 10, "low");
        levels.Add(10, 20, "high");
        Assert.True(levels.TryGetIntervalValue(10, out string? level));
        Assert.Equal("high", level);
        Assert.False(levels.TryGetIntervalValue(20, out _));
        var tree = new NodeTree<string>("root");
        tree.AddChild("a");
        NodeTree<string> newest = tree.AddChild("a");
        Assert.Same(newest, tree.FindChild(data => data == "a"));
        var wrapper = new ReadOnlyWrapper<int> { List = { 7 } };
        wrapper.RemoveAt(1);
        Assert.Equal((7, 0, 0), (wrapper[0], wrapper[-1], wrapper[1]));
    }

    [Fact]
    public void A_mapping_gives_a_constant_a_curve_or_a_draw()
    {
        ProcessManager.ForceReset();
        ValueMapping mapping = ValueMapping.Create(3);
        Assert.Equal((3, 3, 3, "(3)"), (mapping.Evaluate(9), mapping.StartTime, mapping.TotalTime, mapping.ToString()));
        mapping.SetFromCurve(AnimationCurve.Linear(1, 0, 2, 10));
        Assert.Equal((5, 1, 2, "(0 - 10)"), (mapping.Evaluate(1.5f), mapping.StartTime, mapping.TotalTime, mapping.ToString()));
    }
}
