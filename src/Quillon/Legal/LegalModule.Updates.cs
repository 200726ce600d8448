using System.Collections;
using System.Text.Json;
using Quillon.Texts;

namespace Quillon;

/// <summary>Keeps the rules up to date.</summary>
public sealed partial class LegalModule
{
    private static readonly HttpClient s_client = new();

    /// <summary>A small text from a file or a server; null when it does not come in time.</summary>
    private static async Task<string?> Fetch(string address, TimeSpan patience)
    {
        try
        {
            if (!Uri.TryCreate(UrlUtils.GetEscaped(address), UriKind.Absolute, out Uri? uri))
            {
                return null;
            }
            using var timeout = new CancellationTokenSource(patience);
            return uri.IsFile
                ? await File.ReadAllTextAsync(uri.LocalPath, timeout.Token).ConfigureAwait(false)
                : await s_client.GetStringAsync(uri, timeout.Token).ConfigureAwait(false);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or HttpRequestException or OperationCanceledException or NotSupportedException)
        {
            return null;
        }
    }

    private LegalModuleCacheAPI? ReadCache()
    {
        try
        {
            return File.Exists(CacheFile) && TryParse<LegalModuleCacheAPI>(File.ReadAllText(CacheFile)) is { m_versionData: not null, m_countryIndex.countries: not null } cache ? cache : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private void SaveCache()
    {
        try
        {
            SafeFile.Replace(CacheFile, JsonSerializer.SerializeToUtf8Bytes(m_cacheData, s_json));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            QXOutput.LogWarning($"The legal rules cannot be kept: {failure.Message}");
        }
    }

    private IEnumerator Update()
    {
        State = UpdateState.CheckingForUpdates;
        Task<string?> answer = Fetch(m_initialisationData.VersionFileURL, TimeSpan.FromSeconds(4));
        while (!answer.IsCompleted)
        {
            yield return null;
        }
        if (TryParse<VersionAPI>(answer.Result) is not { } version)
        {
            State = UpdateState.UpdateFailed;
            yield break;
        }
        VersionAPI before = m_cacheData.m_versionData;
        if (version.L != before.L)
        {
            m_requireReconsent = true;
            m_cacheData = m_cacheData with { m_versionData = before with { L = version.L } };
            SaveCache();
        }
        if (version.C != before.C)
        {
            yield return UpdateCountries(version);
        }
        else
        {
            State = UpdateState.UpToDate;
        }
    }

    private IEnumerator UpdateCountries(VersionAPI version)
    {
        Task<string?> answer = Fetch(m_initialisationData.CountryRegulationIndexFileURL, TimeSpan.FromSeconds(5));
        while (!answer.IsCompleted)
        {
            yield return null;
        }
        if (TryParse<CountryRegulationIndexAPI>(answer.Result) is not { countries: not null } index)
        {
            State = UpdateState.UpdateFailed;
            yield break;
        }
        CountryRegulationIndexAPI.Country country = index.Find(m_initialisationData.IsoCountryCode);
        m_requireReconsent |= country != m_currentCountry;
        m_currentCountry = country;
        m_cacheData = new LegalModuleCacheAPI(version, index);
        SaveCache();
        State = UpdateState.UpToDate;
    }
}
