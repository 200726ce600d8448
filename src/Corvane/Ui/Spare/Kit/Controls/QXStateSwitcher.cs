namespace Corvane.Ui.Kit;

/// <summary>Something that is on or off; the scene says what either means.</summary>
public sealed class QXStateSwitcher : Component
{
    private readonly EngineEvent m_onEnabled = new();
    private readonly EngineEvent m_onDisabled = new();

    public bool IsOn
    {
        get;
        set
        {
            if (value != field)
            {
                field = value;
                Tell();
            }
        }
    }

    protected override void Start() => Tell();

    private void Tell() => (IsOn ? m_onEnabled : m_onDisabled).Invoke();
}
