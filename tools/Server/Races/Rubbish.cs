using RaceServerAPI;

namespace Server.Races;

/// <summary>States and actions that are well formed and make no sense.</summary>
internal static class Rubbish
{
    private static readonly int[] s_numbers = [int.MinValue, -2, -1, 0, 1, 2, 3, 7, 100, 70000, int.MaxValue];
    private static readonly float[] s_fractions = [float.NaN, float.PositiveInfinity, float.NegativeInfinity, float.MaxValue, -1e9f, -1, 0, 1, 1e9f];

    public static IEnumerable<PlayerSnapshot> MakeSnapshots(long now) => Enumerable.Range(0, 5).Select(_ => MakeSnapshot(now));

    public static IEnumerable<PlayerAction> MakeActions(long now) => Enumerable.Range(0, 5).Select(_ => MakeAction(now));

    private static PlayerSnapshot MakeSnapshot(long now) => new()
    {
        Time = MakeTime(now),
        PlayerIndex = MakeNumber(),
        SegmentIndex = MakeNumber(),
        SegmentOffset = MakeNumber(),
        RibbonOffset = MakeNumber(),
        Speed = MakeNumber(),
        Steering = MakeNumber(),
        Rotation = MakeNumber(),
    };

    private static PlayerAction MakeAction(long now) => new()
    {
        Time = MakeTime(now),
        ActionTime = MakeTime(now),
        PlayerIndex = Random.Shared.Next(-1, 7),
        ActionType = (ActionType)Random.Shared.Next(-1, 12),
        IntParams = MakeArray(MakeNumber),
        FloatParams = MakeArray(() => Pick(s_fractions)),
        BoolParams = MakeArray(() => Random.Shared.Next(2) == 0),
    };

    private static long MakeTime(long now) => Pick<long>([long.MinValue, -1, 0, 1, now, now + 100, now + 10_000_000, long.MaxValue]);

    /// <summary>Every second number is one that could mean something.</summary>
    private static int MakeNumber() => Random.Shared.Next(2) == 0 ? Pick(s_numbers) : Random.Shared.Next(20);

    private static T[]? MakeArray<T>(Func<T> make) =>
        Random.Shared.Next(10) == 0 ? null : [.. Enumerable.Range(0, Random.Shared.Next(12)).Select(_ => make())];

    private static T Pick<T>(T[] values) => values[Random.Shared.Next(values.Length)];
}
