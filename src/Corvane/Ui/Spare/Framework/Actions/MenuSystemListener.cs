namespace Corvane.Ui.Framework;

/// <summary>Tells a scene when the menus open, and when their last page has gone.</summary>
public sealed class MenuSystemListener : Component
{
    private readonly EngineEvent m_onMenuSystemOpened = new();
    private readonly EngineEvent m_onMenuSystemClosed = new();

    protected override void OnEnable()
    {
        MenuSystem.Instance.OnSystemOpened += m_onMenuSystemOpened.Invoke;
        MenuSystem.Instance.OnSystemClosed += m_onMenuSystemClosed.Invoke;
    }

    protected override void OnDisable()
    {
        MenuSystem.Instance.OnSystemOpened -= m_onMenuSystemOpened.Invoke;
        MenuSystem.Instance.OnSystemClosed -= m_onMenuSystemClosed.Invoke;
    }
}
