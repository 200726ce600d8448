namespace Corvane.Ui.Framework;

/// <summary>Tells a scene when dialogs cover the menus, and when the last one has gone.</summary>
public sealed class DialogSystemListener : Component
{
    private readonly EngineEvent m_onDialogSystemOpened = new();
    private readonly EngineEvent m_onDialogSystemClosed = new();

    protected override void OnEnable()
    {
        DialogSystem.Instance.OnSystemOpened += m_onDialogSystemOpened.Invoke;
        DialogSystem.Instance.OnSystemClosed += m_onDialogSystemClosed.Invoke;
    }

    protected override void OnDisable()
    {
        DialogSystem.Instance.OnSystemOpened -= m_onDialogSystemOpened.Invoke;
        DialogSystem.Instance.OnSystemClosed -= m_onDialogSystemClosed.Invoke;
    }
}
