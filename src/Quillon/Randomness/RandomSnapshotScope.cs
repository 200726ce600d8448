namespace Quillon;

/// <summary>Draws from another snapshot until the end of the scope; then the manager goes on as if nothing had been drawn.</summary>
public readonly struct RandomSnapshotScope : IDisposable
{
    private readonly RandomManager m_randomManager;
    private readonly RandomManager.Snapshot m_originalSnapshot;

    public RandomSnapshotScope(RandomManager randomManager, RandomManager.Snapshot snapshot)
    {
        (m_randomManager, m_originalSnapshot) = (randomManager, randomManager.InternalSnapshot);
        randomManager.Initialise(snapshot);
    }

    public RandomManager.Snapshot Snapshot => m_randomManager.InternalSnapshot;

    public void Dispose() => m_randomManager.Initialise(m_originalSnapshot);
}
