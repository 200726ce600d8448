using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Meta.Platform;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

/// <summary>Asks the state server every few seconds what has changed, unless the player is racing.</summary>
public sealed class AccountPollingController : Component
{
    private const float UsualDelay = 5;

    private float m_timer;

    protected override void Update()
    {
        if (RESTClient.IsOffline || !AccountManager.IsAccountIdValid || GameFlow.Instance.OrNull()?.RaceInProgress == true)
        {
            return;
        }
        m_timer += Time.UnscaledDelta;
        if (m_timer > Delay())
        {
            m_timer = 0;
            PlayerStateManager.Instance.OrNull()?.DoGetNewUpdates();
        }
    }

    private static float Delay() =>
        ProcessManager.GetSystemSafe<ClientSettingsManager>()?.GetSettingAsInt(ClientSettingsGroupTypes.ConnectionSettings, ClientSettingsTypes.PollDelayStandard) is { } seconds and > 0
            ? seconds
            : UsualDelay;
}
