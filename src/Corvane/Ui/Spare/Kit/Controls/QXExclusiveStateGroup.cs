using Quillon;

namespace Corvane.Ui.Kit;

/// <summary>Things of which exactly one is on, such as the sets of power-ups. Each has a key: its place, unless others are given.</summary>
public sealed class QXExclusiveStateGroup : Component
{
    private readonly QXStateSwitcher[] m_stateSwitchers = [];
    private readonly int m_defaultStateSwitcher;
    private int[] m_keys = [];

    /// <summary>The key of the one that is on; null before the first is.</summary>
    public int? Active { get; private set; }

    /// <summary>Gives the things keys of their own, in their order.</summary>
    public void SetKeys(params int[] keys)
    {
        if (keys.Length != m_stateSwitchers.Length)
        {
            QXOutput.LogError(keys.Length < m_stateSwitchers.Length
                ? "Not enough keys provided, more state switchers exist than keys"
                : "Not enough state switchers provided, more keys exist than state switchers");
        }
        m_keys = keys;
    }

    /// <summary>Switches one on and the others off; with a key that none of them has, all.</summary>
    public void Activate(int key) => SwitchTo(key);

    public void Action_Activate(QXStateSwitcher switcher) => SwitchTo(KeyAt(Array.IndexOf(m_stateSwitchers, switcher)));

    protected override void Start()
    {
        if (Active is null)
        {
            SwitchTo(KeyAt(m_defaultStateSwitcher));
        }
    }

    private void SwitchTo(int? key)
    {
        Active = key;
        for (int i = 0; i < m_stateSwitchers.Length; i++)
        {
            m_stateSwitchers[i].IsOn = key is not null && KeyAt(i) == key;
        }
    }

    /// <summary>Where there are too few keys, nothing switches the last ones on.</summary>
    private int? KeyAt(int place) => m_keys.Length == 0 ? place : place < m_keys.Length ? m_keys[place] : null;
}
