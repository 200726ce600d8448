namespace Corvane.Meta.Roster;

/// <summary>The player's teams, or sets of power-ups, as screens put them together: a copy that becomes the player's own when it is sent.</summary>
/// <param name="loadouts">All there are.</param>
/// <param name="read">Reads one from the player's state: its places in their order.</param>
/// <param name="active">Tells with which one the player races.</param>
internal sealed class LoadoutCache<TLoadout, TSlot>(Func<IEnumerable<TLoadout>> loadouts, Func<TLoadout, TSlot[]> read, Func<TLoadout> active) where TLoadout : struct, Enum
{
    private Dictionary<TLoadout, TSlot[]>? m_slots;
    private TLoadout? m_active;
    private int m_beingSent;

    public IReadOnlyDictionary<TLoadout, TSlot[]> Slots => m_slots ??= loadouts().ToDictionary(loadout => loadout, read);

    public TLoadout Active
    {
        get => m_active ??= Slots.ContainsKey(active()) ? active() : Slots.Keys.First();
        set => m_active = value;
    }

    /// <summary>What is being sent is newer than anything that the player's state tells until the answer has come.</summary>
    public bool IsBeingSent => m_beingSent > 0;

    /// <summary>Takes the player's own ones again.</summary>
    public void Forget() => (m_slots, m_active) = (null, null);

    /// <summary>Notes that the copy is on its way, until its answer reaches what this returns.</summary>
    public Action<bool> Send(Action<bool>? answered)
    {
        m_beingSent++;
        return isSaved =>
        {
            m_beingSent--;
            answered?.Invoke(isSaved);
        };
    }
}
