namespace Corvane.Ui.Kit;

/// <summary>Things of which exactly one is on, such as the sets of power-ups.</summary>
public sealed class QXExclusiveStateGroup : Component
{
    private readonly QXStateSwitcher[] m_stateSwitchers = [];
    private readonly int m_defaultKey;

    /// <summary>Which one is on.</summary>
    public int Active { get; private set; } = -1;

    public void Activate(int key)
    {
        Active = key;
        for (int i = 0; i < m_stateSwitchers.Length; i++)
        {
            m_stateSwitchers[i].IsOn = i == key;
        }
    }

    protected override void Start()
    {
        if (Active < 0)
        {
            Activate(m_defaultKey);
        }
    }
}
