using System.Collections;
using static Quillon.CountryRegulationIndexAPI;

namespace Quillon;

/// <summary>What adverts may go by. Games without such adverts ask nothing of it.</summary>
public sealed partial class LegalModule
{
    /// <summary>The system has not asked the player yet whether the game may follow what else is done on the device.</summary>
    private const int TrackingNotDetermined = 0;

    private AdType m_previousAdType;
    private bool m_useRestrictedAds;
    private AdStep m_adStep;

    private enum AdStep { Improvement, Confirmation, TypeSelection, Done }

    /// <summary>There is something to take back, and the player is old enough to do so.</summary>
    public bool CanShowOptOutAdsButton => m_hasRecord && !m_currentCountry.Is(Country.TypeCoppa)
        && m_requestAccessData.m_playerAge >= m_currentCountry.age && m_requestAccessData.m_playerAge == m_requestAccessData.m_lastConsentedAdAge;

    private bool AdConsentIsValid => m_requestAccessData is { m_lastConsentedAdAge: not 0, m_adType: not AdType.None } data && data.m_lastConsentedAdAge == data.m_playerAge;

    /// <summary>Some laws want the question put to everybody, others only to those between child and adult.</summary>
    private bool AsksForImprovement => m_currentCountry.Is(Country.TypeCcpa) || (m_currentCountry.Is(Country.TypeConsent) && GetAgeType() != AgeType.Mid);

    private bool IsImprovementExcluded => GetAgeType() == AgeType.Under || (GetAgeType() == AgeType.Over && m_requestAccessData.m_initialBoot && m_currentCountry.Is(Country.TypeCcpa));

    private bool NeedsConfirmation =>
        GetAgeType() == AgeType.Mid && !(QXEngineCore.CanDeviceRequestTrackingAuthorisation() && QXEngineCore.RequestTrackingAuthorisationStatus() == TrackingNotDetermined);

    private bool IsAdTypeSettled => IsImprovementExcluded || !AsksForImprovement || AdConsentIsValid;

    /// <summary>Takes back what the player agreed to about adverts.</summary>
    public void OptOutAds()
    {
        if (CanShowOptOutAdsButton)
        {
            ForgetAdverts();
            m_plugin.OnDataChange(m_requestAccessData);
            m_plugin.OnAccessRevoked(dueToOptOut: true);
        }
    }


    private bool HasMoved(RequestAccessData data) =>
        data.m_lastConsentedCountryCode.Length > 0 && !data.m_lastConsentedCountryCode.Equals(m_initialisationData.IsoCountryCode, StringComparison.OrdinalIgnoreCase);

    private void ForgetAdverts()
    {
        m_previousAdType = m_requestAccessData.m_adType;
        m_requestAccessData.ResetAdConsent();
    }

    private IEnumerator AskAdverts(IAdLegalPlugin plugin)
    {
        for (m_adStep = AdStep.Improvement; m_adStep != AdStep.Done;)
        {
            yield return m_adStep switch
            {
                AdStep.Improvement => AskImprovement(plugin),
                AdStep.Confirmation => AskConfirmation(plugin),
                _ => AskType(plugin),
            };
        }
        if (!m_useRestrictedAds && QXEngineCore.CanDeviceRequestTrackingAuthorisation() && QXEngineCore.RequestTrackingAuthorisationStatus() == TrackingNotDetermined)
        {
            QXEngineCore.RequestTrackingAuthorisation();
            while (QXEngineCore.RequestTrackingAuthorisationStatus() == TrackingNotDetermined)
            {
                yield return null;
            }
        }
    }

    private IEnumerator AskImprovement(IAdLegalPlugin plugin)
    {
        m_adStep = AdStep.TypeSelection;
        if (IsAdTypeSettled)
        {
            if (m_requestAccessData.m_adType == AdType.None)
            {
                Settle(GetAgeType() == AgeType.Under ? AdType.Generic : AdType.Behavioural);
            }
            yield break;
        }
        bool? answer = null;
        plugin.RequestAdImprovementConsent(() => answer = true, () => answer = false);
        while (answer is null)
        {
            yield return null;
        }
        if (answer == true && NeedsConfirmation)
        {
            m_adStep = AdStep.Confirmation;
        }
        else if (answer == true)
        {
            Settle(AdType.Behavioural);
        }
    }

    private IEnumerator AskConfirmation(IAdLegalPlugin plugin)
    {
        bool? answer = null;
        plugin.RequestAdImprovementConfirmation(() => answer = true, () => answer = false);
        while (answer is null)
        {
            yield return null;
        }
        m_adStep = answer == true ? AdStep.TypeSelection : AdStep.Improvement;
        if (answer == true)
        {
            Settle(AdType.Behavioural);
        }
    }

    private IEnumerator AskType(IAdLegalPlugin plugin)
    {
        m_adStep = AdStep.Done;
        if (!IsAdTypeSettled)
        {
            AdType? answer = null;
            plugin.RequestAdType(type => answer = type, () => answer = AdType.None);
            while (answer is null)
            {
                yield return null;
            }
            if (answer == AdType.None)
            {
                m_adStep = AdStep.Improvement;
                yield break;
            }
            Settle(answer.Value);
            if (m_previousAdType != AdType.None && m_previousAdType != answer)
            {
                plugin.OnAdTypeSelectionChanged(answer.Value);
            }
        }
        m_useRestrictedAds = m_requestAccessData.m_adType == AdType.Generic;
    }

    private void Settle(AdType type)
    {
        RequestAccessData data = m_requestAccessData;
        (data.m_adType, data.m_lastConsentedAdAge, data.m_lastConsentedTargetAdAge) = (type, data.m_playerAge, m_currentCountry.age);
        data.m_lastConsentedCountryVersion = m_cacheData.m_versionData.C;
        m_plugin.OnDataChange(data);
    }
}
