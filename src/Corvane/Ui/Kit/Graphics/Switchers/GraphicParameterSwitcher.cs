namespace Corvane.Ui.Kit;

/// <summary>Shows one of several looks by its number. Views bind a yes or no to it, too: yes is the first look, no the second.</summary>
public abstract class GraphicParameterSwitcher : Component
{
    private bool m_isAwake;

    /// <summary>Which look is shown; -1 before one was chosen. Numbers beyond the last look mean the last one.</summary>
    public int Index
    {
        get;
        set
        {
            if (value != field)
            {
                field = value;
                Refresh();
            }
        }
    } = -1;

    public bool ActiveIndex
    {
        get => Index == 0;
        set => Index = value ? 0 : 1;
    }

    /// <summary>How many looks there are.</summary>
    protected abstract int Count { get; }

    protected abstract void Show(int index);

    protected override void Awake()
    {
        m_isAwake = true;
        Refresh();
    }

    protected void Refresh()
    {
        if (m_isAwake && Index >= 0 && Count > 0)
        {
            Show(Math.Min(Index, Count - 1));
        }
    }
}
