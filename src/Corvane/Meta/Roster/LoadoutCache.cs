namespace Corvane.Meta.Roster;

/// <summary>The player's teams, or sets of power-ups, as screens put them together: a copy that becomes the player's own when it is sent.</summary>
/// <param name="loadouts">All there are.</param>
/// <param name="read">Reads one from the player's state: its places in their order.</param>
/// <param name="active">Tells with which one the player races.</param>
internal sealed class LoadoutCache<TLoadout, TSlot>(Func<IEnumerable<TLoadout>> loadouts, Func<TLoadout, TSlot[]> read, Func<TLoadout> active) where TLoadout : struct, Enum
{
    private Dictionary<TLoadout, TSlot[]>? m_slots;
    private TLoadout? m_active;

    public IReadOnlyDictionary<TLoadout, TSlot[]> Slots => m_slots ??= loadouts().ToDictionary(loadout => loadout, read);

    public TLoadout Active
    {
        get => m_active ??= active();
        set => m_active = value;
    }

    /// <summary>Takes the player's own ones again.</summary>
    public void Forget() => (m_slots, m_active) = (null, null);
}
