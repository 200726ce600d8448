namespace Server.Accounts;

/// <summary>Lets things happen one after the other.</summary>
internal static class Turns
{
    /// <summary>Waits for a turn, which lasts until what this returns is disposed of.</summary>
    public static async Task<IDisposable> Take(this SemaphoreSlim turn)
    {
        await turn.WaitAsync();
        return new Taken(turn);
    }

    private sealed class Taken(SemaphoreSlim turn) : IDisposable
    {
        public void Dispose() => turn.Release();
    }
}
