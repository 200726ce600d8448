using System.Collections;
using System.Text.Json;

namespace Quillon;

/// <summary>
/// Knows what the law asks before data of a player may be collected, and asks it through its plugin. The rules are files that the game ships with;
/// newer ones come from an address, and are kept.
/// </summary>
public sealed partial class LegalModule : IDisposable
{
    private static readonly JsonSerializerOptions s_json = new() { IncludeFields = true };

    private readonly InitialisationData m_initialisationData;
    private readonly ILegalPlugin m_plugin;
    private LegalModuleCacheAPI m_cacheData;
    private CountryRegulationIndexAPI.Country m_currentCountry;
    private RequestAccessData m_requestAccessData = new();
    private bool m_hasRecord;
    private bool m_requireReconsent;
    private Routine? m_downloadRoutine;
    private Routine? m_documentRoutine;
    private Routine? m_flowRoutine;

    /// <summary>Reads the rules, and begins to look for newer ones.</summary>
    /// <exception cref="JsonException">The shipped rules cannot be read.</exception>
    public LegalModule(InitialisationData data, ILegalPlugin plugin)
    {
        (m_initialisationData, m_plugin) = (data, plugin);
        m_cacheData = ReadCache() ?? new LegalModuleCacheAPI(Parse<VersionAPI>(data.PackagedVersionJSON), Parse<CountryRegulationIndexAPI>(data.PackagedCountryRegulationIndexJSON));
        m_currentCountry = m_cacheData.m_countryIndex.Find(data.IsoCountryCode);
        m_downloadRoutine = RoutineUtils.RunRoutine(Update());
    }

    public enum UpdateState { CheckingForUpdates, UpToDate, UpdateFailed }

    /// <summary>Whether the rules are the newest. The player is asked nothing before that is settled, one way or the other.</summary>
    public UpdateState State { get; private set; }

    public bool CanShowOptOutButton => m_hasRecord && m_currentCountry.Is(CountryRegulationIndexAPI.Country.TypeConsent);

    public bool CanShowSetAgeButton => m_initialisationData.AppAimedAtChildren && m_currentCountry.RequiresConsent;

    private string CacheFile => Path.Combine(Paths.Writable, m_initialisationData.CacheFileName);

    /// <summary>Takes back the player's consent, where the law gives that right.</summary>
    public void OptOut()
    {
        if (CanShowOptOutButton)
        {
            Forget();
            m_plugin.OnAccessRevoked(dueToOptOut: true);
        }
    }

    /// <summary>Takes a new age. What the player agreed to at another age does not count any more.</summary>
    public void ChangeAge(int age)
    {
        if (!m_hasRecord || age == m_requestAccessData.m_playerAge)
        {
            return;
        }
        m_requestAccessData.m_playerAge = age;
        if (m_currentCountry.RequiresConsent)
        {
            Forget();
            m_plugin.OnAccessRevoked(dueToOptOut: false);
        }
        else
        {
            m_plugin.OnDataChange(m_requestAccessData);
        }
    }

    /// <summary>Looks up where a document stands. The callback comes once, with null when that cannot be told.</summary>
    public void RetrieveLegalDocumentURL(LegalDocumentType type, Action<string?> callback)
    {
        RoutineUtils.StopUtilRoutine(ref m_documentRoutine);
        m_documentRoutine = RoutineUtils.RunRoutine(FindDocument(type, callback));
    }

    public void Dispose()
    {
        RoutineUtils.StopUtilRoutine(ref m_downloadRoutine);
        RoutineUtils.StopUtilRoutine(ref m_documentRoutine);
        RoutineUtils.StopUtilRoutine(ref m_flowRoutine);
    }

    private static T Parse<T>(string json) => JsonSerializer.Deserialize<T>(json, s_json) ?? throw new JsonException($"{typeof(T).Name} is empty");

    /// <summary>A text that was fetched, or null where it cannot be read.</summary>
    private static T? TryParse<T>(string? json) where T : class
    {
        try
        {
            return json is null ? null : JsonSerializer.Deserialize<T>(json, s_json);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private void Forget()
    {
        m_requestAccessData.ResetConsent();
        ForgetAdverts();
        m_plugin.OnDataChange(m_requestAccessData);
    }

    private IEnumerator FindDocument(LegalDocumentType type, Action<string?> callback)
    {
        Task<string?> answer = Fetch(m_plugin.GetLegalDocumentsFileURL(), TimeSpan.FromSeconds(3));
        while (!answer.IsCompleted)
        {
            yield return null;
        }
        LegalDocumentsAPI? documents = TryParse<LegalDocumentsAPI>(answer.Result);
        callback(type == LegalDocumentType.TermsOfUse ? documents?.TOU : documents?.PP);
    }

    /// <summary>What the module is made for.</summary>
    /// <param name="CacheFileName">The file that keeps newer rules.</param>
    /// <param name="VersionFileURL">Where the versions stand.</param>
    /// <param name="CountryRegulationIndexFileURL">Where the rules stand.</param>
    /// <param name="PackagedVersionJSON">The versions that the game ships with.</param>
    /// <param name="PackagedCountryRegulationIndexJSON">The rules that the game ships with.</param>
    /// <param name="IsoCountryCode">The device's country in two letters.</param>
    /// <param name="AppAimedAtChildren">Players are asked for their age.</param>
    /// <param name="AppVersion">Is noted with each consent.</param>
    /// <param name="AppUsesBehaviouralAds">Players are asked which adverts they want; the plugin is one for adverts, too.</param>
    public sealed record InitialisationData(
        string CacheFileName,
        string VersionFileURL,
        string CountryRegulationIndexFileURL,
        string PackagedVersionJSON,
        string PackagedCountryRegulationIndexJSON,
        string IsoCountryCode,
        bool AppAimedAtChildren = true,
        string AppVersion = "",
        bool AppUsesBehaviouralAds = false);

    /// <summary>The rules as they are kept on this device.</summary>
    private sealed record LegalModuleCacheAPI(VersionAPI m_versionData, CountryRegulationIndexAPI m_countryIndex);

    /// <summary>The addresses of the privacy policy and of the terms of use.</summary>
    private sealed record LegalDocumentsAPI(string? PP, string? TOU);
}
