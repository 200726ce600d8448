using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Tarvo.Enums;

/// <summary>Counts how often weapons are used, and how many of them hit somebody.</summary>
internal sealed class WeaponCount
{
    private readonly Dictionary<Glimlet, (int Used, int Hits)> m_counts = [];

    /// <summary>Weapons that have hit since they were fired; the same ones are fired again and again.</summary>
    private readonly HashSet<Weapon> m_hitting = [];

    public WeaponCount() => Weapon.OnHitTried += (weapon, _, result) =>
    {
        if (result == HitResult.Hit && m_hitting.Add(weapon))
        {
            Add(weapon.Type, 0, 1);
        }
    };

    public void Follow(Character racer) => racer.OnWeaponTriggered += (weapon, begins) =>
    {
        if (begins)
        {
            m_hitting.Remove(weapon);
            Add(weapon.Type, 1, 0);
        }
    };

    public void Tell()
    {
        Console.WriteLine("\nweapons               used   hit");
        foreach ((Glimlet type, (int used, int hits)) in m_counts.OrderByDescending(type => type.Value.Used))
        {
            Console.WriteLine($"{type,-20}{used,6}{100.0 * hits / Math.Max(1, used),5:F0}%");
        }
    }

    private void Add(Glimlet type, int used, int hits)
    {
        (int allUsed, int allHits) = m_counts.GetValueOrDefault(type);
        m_counts[type] = (allUsed + used, allHits + hits);
    }
}
