using System.Collections.Concurrent;

namespace Corvane.Meta.Adverts;

/// <summary>Keeps them only as long as the game runs, where nothing is to be written for it.</summary>
public sealed class CrossPromoResourceManagerCacheOnly : ICrossPromoResourceManager
{
    private readonly ConcurrentDictionary<string, byte[]> m_kept = [];

    public bool Has(string name) => m_kept.ContainsKey(name);

    public byte[]? Read(string name) => m_kept.GetValueOrDefault(name);

    public void Keep(string name, byte[] content) => m_kept[name] = content;

    public void KeepOnly(IReadOnlyCollection<string> names)
    {
        foreach (string old in m_kept.Keys.Except(names))
        {
            m_kept.TryRemove(old, out _);
        }
    }
}
