using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Meta.Platform;
using Corvane.Meta.Tutorial;
using Corvane.Platform;
using Corvane.Platform.Metrics;
using Corvane.Screens.App;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

/// <summary>Knows whether the game may count what the player does, and asks when the time is right. A child is never asked, and never counted.</summary>
public sealed class AnalyticsConsent : ISystem
{
    /// <summary>Whoever starts the game for the first time wants to play.</summary>
    private const int BootCountTriggerValid = 2;

    private const string ConsentStateKey = "ConsentStateKey";
    private const string LastUnderageKey = "LastUnderageKey";
    private const string IsLastUnderageSetKey = "IsLastUnderageSetKey";
    private const string IsRefusalUntoldKey = "IsRefusalUntoldKey";

    private readonly ServerCopy m_serverCopy;
    private bool? m_lastUnderage;

    /// <summary>The player has refused, and the server may still think otherwise.</summary>
    private bool m_isRefusalUntold;

    public AnalyticsConsent()
    {
        m_serverCopy = new ServerCopy(callback => PlayerDataManager.SetAnalyticsConsentData(ConsentState, isHeard =>
        {
            m_isRefusalUntold &= !isHeard;
            callback(isHeard);
        }));
        ProcessManager.SubscribeToAction(this, SystemAction.AppShutdown, _ => Shutdown());
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        QXEventDispatch.RegisterInterest(EventNames.AnalyticsStateUpdated, this);
    }

    public AnalyticsConsentState ConsentState { get; private set; } = AnalyticsConsentState.None;

    /// <summary>Events may be kept on this device. What happens before the player was asked waits there for the answer.</summary>
    public bool IsAnalyticsCollectionAllowed => ConsentState != AnalyticsConsentState.Rejected && !QXDeviceAccount.IsUnderage && (AppState.ConsentGiven || !AppState.ConsentSet)
        && DataManager.GameDefinitions?.GlobalSettings is null or { AnalyticsCollectionEnabled: true };

    /// <summary>Events may leave this device.</summary>
    public bool IsAnalyticsSendingAllowed => ConsentState == AnalyticsConsentState.Consented && !AppFlow.Offline && ExternalServicesManager.Allows(ExternalService.InstallAttribution);

    /// <summary>Asks the player where that is due, and tells whether the page opens.</summary>
    /// <param name="forceRetry">The player wants to answer anew.</param>
    public bool TryTriggerConsentFlow(bool forceRetry)
    {
        if (!Analytics.IsSupported || AppFlow.Offline || MenuSystem.Instance.IsPageInStack((int)MenuPageIdentifier.analytics_consent)
            || DataManager.GameDefinitions?.GlobalSettings is not { AnalyticsCollectionEnabled: true }
            || FTUEManager.Instance is not { WaitingForServerResponse: false } tutorial || tutorial.IsAnyPhaseInProgress()
            || ProcessManager.GetSystemSafe<AnalyticsSessionManager>() is not { BootCount: >= BootCountTriggerValid }
            || !(forceRetry || DialogSystem.Instance.Empty))                // one question at a time
        {
            return false;
        }
        bool isUnderage = QXDeviceAccount.IsUnderage;
        if (!isUnderage && (ConsentState == AnalyticsConsentState.None || m_lastUnderage == true || forceRetry))
        {
            MenuSystem.Instance.MoveToPage(MenuPageIdentifier.analytics_consent, new AnalyticsConsentPageParameters(() => Keep(AnalyticsConsentState.Consented), () => Keep(AnalyticsConsentState.Rejected)));
            return true;
        }
        AnalyticsConsentState state = isUnderage ? AnalyticsConsentState.Rejected : ConsentState;
        if (state != ConsentState || m_lastUnderage != isUnderage)
        {
            Keep(state);
        }
        return false;
    }

    private void Keep(AnalyticsConsentState state)
    {
        (ConsentState, m_lastUnderage, m_isRefusalUntold) = (state, QXDeviceAccount.IsUnderage, state == AnalyticsConsentState.Rejected);
        QXPropertyStore.SaveImmediate();
        m_serverCopy.Update();
    }

    /// <summary>What the player has answered on another device counts here, too.</summary>
    private void Event_AnalyticsStateUpdated()
    {
        if (m_isRefusalUntold)
        {
            m_serverCopy.Update();
            return;
        }
        AnalyticsConsentState known = PlayerStateManager.Instance!.LocalPlayerState.Analytics.ConsentState;
        if (known is AnalyticsConsentState.Consented or AnalyticsConsentState.Rejected && known != ConsentState)
        {
            ConsentState = known;
            QXPropertyStore.SaveImmediate();
        }
    }

    private void Shutdown()
    {
        m_serverCopy.Stop();
        QXEventDispatch.UnregisterAllInterests(this);
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        ConsentState = properties.AsEnum(ConsentStateKey, AnalyticsConsentState.None);
        m_isRefusalUntold = properties.AsBool(IsRefusalUntoldKey);
        m_lastUnderage = properties.AsBool(IsLastUnderageSetKey) ? properties.AsBool(LastUnderageKey) : null;
    }

    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        properties.AddProperty(ConsentStateKey, ConsentState);
        properties.AddProperty(IsRefusalUntoldKey, m_isRefusalUntold);
        properties.AddProperty(LastUnderageKey, m_lastUnderage == true);
        properties.AddProperty(IsLastUnderageSetKey, m_lastUnderage is not null);
    }
}
