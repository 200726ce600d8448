using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Meta.Platform;
using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

/// <summary>Asks the state server every few seconds what has changed, more often while the player waits for the result of a race, and never during one.</summary>
public sealed class AccountPollingController : Component
{
    private float m_timer;

    private static bool IsWaiting => SessionManager.LastRace?.IsAwaited == true;

    protected override void Update()
    {
        if (RESTClient.IsOffline || !AccountManager.IsAccountIdValid || (GameFlow.Instance.OrNull()?.RaceInProgress == true && !IsWaiting))
        {
            return;
        }
        m_timer += Time.UnscaledDelta;
        if (m_timer > (IsWaiting ? Delay(ClientSettingsTypes.PollDelayWaiting, usual: 1) : Delay(ClientSettingsTypes.PollDelayStandard, usual: 5)))
        {
            m_timer = 0;
            PlayerStateManager.Instance.OrNull()?.DoGetNewUpdates();
        }
    }

    /// <summary>The seconds between two questions.</summary>
    private static float Delay(ClientSettingsTypes setting, float usual) =>
        ProcessManager.GetSystemSafe<ClientSettingsManager>()?.GetSettingAsInt(ClientSettingsGroupTypes.ConnectionSettings, setting) is { } seconds and > 0 ? seconds : usual;
}
