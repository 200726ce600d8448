using System.Collections;
using System.Text.Json;
using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Screens.App;
using Corvane.Ui.Framework;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

/// <summary>The game's side of the law: it asks the player for consent where that is due, and keeps the answer on this device and on the server.</summary>
public sealed class LegalPlugin : ISystem, ILegalPlugin
{
    /// <summary>What the law makes of somebody of whom only that is known.</summary>
    private const int FakeUnderage = 1;

    /// <summary>Told to whoever asks before the player has said an age: the device knows only on which side of the limit it is.</summary>
    private const int FakeOverAge = 999;

    private const string LastConsentedAgeSaveKey = "last_consented_age";
    private const string LastConsentedLegalVersionSaveKey = "last_consented_legal_version";
    private const string PlayerAgeSaveKey = "player_age";
    private const string AgeToldTimeSaveKey = "age_told_time";
    private const string PendingAccessDataKey = "pending_access_data";

    private static readonly JsonSerializerOptions s_json = new() { IncludeFields = true };

    private readonly LegalModule m_legalModule;

    /// <summary>A consent of which the server has not heard yet.</summary>
    private LegalModule.RequestAccessData? m_pendingAccessData;
    private int m_cachedLastConsentedAge;
    private int m_cachedLastConsentedLegalVersion;

    /// <summary>What the player said; 0 as long as nobody asked.</summary>
    private int m_playerAge;

    /// <summary>When that was, in Unix milliseconds: no server may have heard of it.</summary>
    private long m_ageToldTime;
    private bool m_waitingResult;
    private Action? m_onLegalFlowComplete;
    private Routine? m_invitation;

    public LegalPlugin()
    {
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, _ => Shutdown());
        ProcessManager.SubscribeToAction(this, SystemAction.AppShutdown, _ => Shutdown());
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        string folder = Path.Combine(Paths.Shipped, "legal");
        string version = Path.Combine(folder, "version.json"), countries = Path.Combine(folder, "countries.json");
        LegalModule? module = null;
        DamagedContentException.Guard("legal", () => module = new LegalModule(
            new LegalModule.InitialisationData(
                "legalcache.json", new Uri(version).AbsoluteUri, new Uri(countries).AbsoluteUri, File.ReadAllText(version), File.ReadAllText(countries), QXEngineCore.GetDeviceISO2CountryCode()),
            this));
        m_legalModule = module!;
    }

    /// <summary>The player agreed that the game uses its servers.</summary>
    public bool IsAccessGranted { get; private set; }

    /// <summary>The player is too young to decide alone.</summary>
    public bool IsAppInRestrictedMode { get; private set; }

    public bool CanShowOptOutButton => m_legalModule.CanShowOptOutButton;

    public bool OptOutButtonEnabled => AppState.ConsentGiven && CanShowOptOutButton;

    public bool CanShowSetAgeButton => m_legalModule.CanShowSetAgeButton;

    /// <summary>The player has told no age yet, or so long ago that another one is believed.</summary>
    public bool CanChangeAge => TimeUntilAgeChange < TimeSpan.Zero;

    /// <summary>Counts from the last age that the player has told, here or elsewhere. One that was only assumed keeps nobody from telling the true one.</summary>
    public TimeSpan TimeUntilAgeChange
    {
        get
        {
            LocalPlayerState player = PlayerStateManager.Instance!.LocalPlayerState;
            DateTime here = DateTime.UnixEpoch.AddMilliseconds(m_ageToldTime);
            DateTime told = player.Age is > 0 and not FakeOverAge && player.LastAgeSetTime > here ? player.LastAgeSetTime : here;
            return told.AddMinutes(GlobalSettingsManager.TimeBetweenAgeSetsMinutes) - ServerTime.CurrentTime;
        }
    }

    /// <summary>Asks before the login, as far as this device does not know the answer. The callback comes once.</summary>
    public void RunBootLegalFlow(Action onComplete) =>
        RunLegalFlow(
            new LegalModule.RequestAccessData { m_lastConsentedAge = m_cachedLastConsentedAge, m_lastConsentedLegalVersion = m_cachedLastConsentedLegalVersion },
            requireReconsent: false,
            onComplete);

    /// <summary>Asks after the login, as far as the server does not know the answer. The callback comes once.</summary>
    public void RunGameLegalFlow(bool requireReconsent, Action onComplete)
    {
        LocalPlayerState player = PlayerStateManager.Instance!.LocalPlayerState;
        if (IsAccessGranted && player is { Age: < 1, Consent.LastConsentedAge: 0 })
        {
            // a new account, or a server that has lost it, learns what the player has answered on this device
            m_pendingAccessData ??= new LegalModule.RequestAccessData
            {
                m_playerAge = m_cachedLastConsentedAge,
                m_lastConsentedAge = m_cachedLastConsentedAge,
                m_lastConsentedLegalVersion = m_cachedLastConsentedLegalVersion,
            };
        }
        RunLegalFlow(
            new LegalModule.RequestAccessData
            {
                m_playerAge = player.Age,
                m_lastConsentedAge = player.Consent.LastConsentedAge,
                m_lastConsentedTargetAge = player.Consent.LastConsentedTargetAge,
                m_lastConsentedLegalVersion = player.Consent.LastConsentedLegalVersion,
                m_lastConsentedCountryVersion = player.Consent.LastConsentedCountryVersion,
            },
            requireReconsent,
            onComplete);
    }

    /// <summary>Takes the age that the player gives. What was agreed to at another age is asked for again.</summary>
    public void ChangeAge(int age)
    {
        (m_playerAge, m_ageToldTime) = (age, age == m_playerAge ? m_ageToldTime : ServerTime.CurrentTimeMS);
        m_legalModule.ChangeAge(age);
    }

    /// <summary>Takes back the player's consent.</summary>
    public void OptOut() => m_legalModule.OptOut();

    /// <summary>Shows a document: where it stands on the web, else the one that the game ships with.</summary>
    public static void OpenDocument(LegalDocumentType type, Action? onConfirm = null, Action? onDecline = null)
    {
        string address = StringTable.GetString(type == LegalDocumentType.TermsOfUse ? "LEGAL_TERMS_OF_USE_URL" : "LEGAL_PRIVACY_POLICY_URL");
        if (!Application.OpenUrl(address))
        {
            DialogSystem.Instance.ShowPage(DialogPageIdentifier.legal, new DialogLegalParameters(type, onConfirm, onDecline));
        }
    }

    void ILegalPlugin.RequestPlayerAge(Action<int> callback) => callback(m_playerAge > 0 ? m_playerAge : QXDeviceAccount.IsUnderage ? FakeUnderage : FakeOverAge);

    void ILegalPlugin.RequestConsent(bool underAge, Action onAccept, Action? onReject) =>
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.consent, new ConsentDialogParameters(onAccept, onReject));

    void ILegalPlugin.OnDataChange(LegalModule.RequestAccessData data)
    {
        m_pendingAccessData = data;
        QXPropertyStore.SaveImmediate();
        if (AccountManager.IsAccountIdValid && !RESTClient.IsOffline)
        {
            Tell(data);
        }
    }

    void ILegalPlugin.OnAccessGranted(bool restrictedMode)
    {
        (IsAccessGranted, IsAppInRestrictedMode) = (true, restrictedMode);
        QXDeviceAccount.HasToldChildsAge = restrictedMode && m_playerAge > 0;
        AppState.SetConsent(true);
        Complete();
    }

    void ILegalPlugin.OnAccessRevoked(bool dueToOptOut)
    {
        IsAccessGranted = false;
        if (dueToOptOut)
        {
            AppState.SetConsent(false);
        }
        else
        {
            AppState.UnsetConsent();
        }
        if (AppFlow.Instance!.IsGameReady && !AppFlow.Offline)
        {
            m_invitation = RoutineUtils.RunRoutine(InviteToRestart(dueToOptOut));
        }
        Complete();
    }

    string ILegalPlugin.GetLegalDocumentsFileURL() => StringTable.GetString("LEGAL_DOCUMENT_INDEX_URL");

    /// <summary>Without servers there is nothing to agree to, and who has agreed is not asked again because the server has not heard of it.</summary>
    private void RunLegalFlow(LegalModule.RequestAccessData data, bool requireReconsent, Action onComplete)
    {
        m_onLegalFlowComplete = onComplete;
        if (AppFlow.Offline && !requireReconsent)
        {
            IsAccessGranted = AppState.ConsentGiven;
            Complete();
        }
        else
        {
            if (m_pendingAccessData is { m_lastConsentedAge: not 0 } agreed && !requireReconsent)
            {
                ((ILegalPlugin)this).OnDataChange(data = agreed);
            }
            IsAccessGranted = false;
            m_legalModule.RequestAccess(data, rejectionAllowed: true, sendAgeDataToServer: false, requireReconsent);
        }
    }

    private void Complete()
    {
        Action? callback = m_onLegalFlowComplete;
        m_onLegalFlowComplete = null;
        callback?.Invoke();
    }

    private void Tell(LegalModule.RequestAccessData data)
    {
        m_waitingResult = true;
        var request = new SetLegalDataRequest
        {
            Age = data.m_playerAge,
            LastConsentedAge = data.m_lastConsentedAge,
            LastConsentedTargetAge = data.m_lastConsentedTargetAge,
            LastConsentedLegalVersion = data.m_lastConsentedLegalVersion,
            LastConsentedCountryVersion = data.m_lastConsentedCountryVersion,
        };
        PlayerDataManager.SetLegalData(request, success =>
        {
            m_waitingResult = false;
            if (success)
            {
                m_pendingAccessData = null;
                (m_cachedLastConsentedAge, m_cachedLastConsentedLegalVersion) = (data.m_lastConsentedAge, data.m_lastConsentedLegalVersion);
                QXPropertyStore.SaveImmediate();
            }
        });
    }

    /// <summary>The server hears of the change before the game begins anew.</summary>
    private IEnumerator InviteToRestart(bool dueToOptOut)
    {
        while (m_waitingResult)
        {
            yield return null;
        }
        AppFlow.Instance!.EnterErrorState(new DialogGeneralInformationParameters
        {
            m_title = StringTable.GetString(dueToOptOut ? "LEGAL_WITHDRAW_CONSENT_HEADING" : "TITLE_DIALOG_SET_AGE_RESTART"),
            m_informationLabel = StringTable.GetString(!dueToOptOut ? "LEGAL_AGE_CHANGE_RESTART" : IsAppInRestrictedMode ? "LEGAL_WITHDRAW_RESTART_UNDER" : "LEGAL_WITHDRAW_RESTART_OVER"),
            m_positiveButtonLabel = StringTable.GetString("BUTTON_ERROR_RESTART"),
        });
    }

    private void Shutdown()
    {
        m_onLegalFlowComplete = null;
        RoutineUtils.StopUtilRoutine(ref m_invitation);
        m_legalModule.Dispose();
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        (m_cachedLastConsentedAge, m_cachedLastConsentedLegalVersion) = (properties.AsInt(LastConsentedAgeSaveKey), properties.AsInt(LastConsentedLegalVersionSaveKey));
        m_playerAge = properties.AsInt(PlayerAgeSaveKey);
        m_ageToldTime = Math.Clamp(properties.AsLong(AgeToldTimeSaveKey), 0, ServerTime.CurrentTimeMS);     // the clock may have been wrong then
        try
        {
            m_pendingAccessData = properties.AsString(PendingAccessDataKey) is { Length: > 0 } text ? JsonSerializer.Deserialize<LegalModule.RequestAccessData>(text, s_json) : null;
        }
        catch (JsonException failure)
        {
            QXOutput.LogError($"The player's consent cannot be read: {failure.Message}");
        }
    }

    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        properties.AddProperty(LastConsentedAgeSaveKey, m_cachedLastConsentedAge);
        properties.AddProperty(LastConsentedLegalVersionSaveKey, m_cachedLastConsentedLegalVersion);
        properties.AddProperty(PlayerAgeSaveKey, m_playerAge);
        properties.AddProperty(AgeToldTimeSaveKey, m_ageToldTime);
        properties.AddProperty(PendingAccessDataKey, m_pendingAccessData is null ? "" : JsonSerializer.Serialize(m_pendingAccessData, s_json));
    }
}
