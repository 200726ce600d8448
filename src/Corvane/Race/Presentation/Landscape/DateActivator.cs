using Corvane.Backend;

namespace Corvane.Race.Presentation;

/// <summary>Shows something only between two dates, such as the decorations of a season. The state server's clock counts.</summary>
public sealed class DateActivator : Component
{
    private readonly SceneObject m_target = null!;

    /// <summary>In Unix seconds.</summary>
    private readonly long m_unixActivationTime;

    /// <summary>In Unix seconds; 0 means never.</summary>
    private readonly long m_unixDeactivationTime;

    protected override void Update()
    {
        long now = ServerTime.CurrentTimeMS;
        bool isShown = now > m_unixActivationTime * 1000 && (m_unixDeactivationTime == 0 || now <= m_unixDeactivationTime * 1000);
        if (m_target.ActiveSelf != isShown)
        {
            m_target.SetActive(isShown);
        }
    }
}
