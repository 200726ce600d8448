namespace Quillon.Tests;

public sealed class RandomManagerTests
{
    [Fact]
    public void Random_streams_keep_to_themselves()
    {
        RandomManager a = new(42), b = new(42);
        int[] first = [.. Enumerable.Range(0, 5).Select(_ => a.GetRange(0, 1000))];
        Rng.Shared.Value();
        Assert.Equal(first, Enumerable.Range(0, 5).Select(_ => b.GetRange(0, 1000)));
        using (new RandomSnapshotScope(a, new RandomManager.Snapshot(7)))
        {
            a.GetOnUnitSphere();
        }
        Assert.Equal(b.GetFloat(), a.GetFloat());
    }
}
