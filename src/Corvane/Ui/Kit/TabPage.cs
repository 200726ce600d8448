namespace Corvane.Ui.Kit;

/// <summary>A part of a <see cref="TabView"/> that does something when it is opened, closed, or opened once more.</summary>
public class TabPage : Component
{
    private readonly EngineEvent m_onShow = new();
    private readonly EngineEvent m_onReset = new();
    private readonly EngineEvent m_onHide = new();

    public virtual void OnShow() => m_onShow.Invoke();

    public virtual void OnReset() => m_onReset.Invoke();

    public virtual void OnHide() => m_onHide.Invoke();
}
