using Corvane.Ui.Feedback;

namespace Corvane.Screens.Garage;

/// <summary>Tells that the driver on its card was won since the player last looked at the drivers.</summary>
public sealed class NewDriverNotificationBadge : NotificationBadge
{
    private readonly ViewCharacterState m_characterView = null!;

    protected override int? Payload => m_characterView.IsSetup ? (int)m_characterView.Character : 0;

    protected override void OnEnable()
    {
        m_characterView.OnSetupComplete += Refresh;
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        m_characterView.OnSetupComplete -= Refresh;
    }
}
