using System.Collections;
using static Quillon.CountryRegulationIndexAPI;

namespace Quillon;

/// <summary>The questions to the player, in their order.</summary>
public sealed partial class LegalModule
{
    private enum AgeType { Under, Mid, Over }

    /// <summary>Asks what is still to be asked, and ends by granting access or taking it away. Asking again takes the place of what was asked before.</summary>
    /// <param name="data">What the player agreed to so far; it is changed on the way.</param>
    /// <param name="rejectionAllowed">The player may say no.</param>
    /// <param name="sendAgeDataToServer">The plugin hears of the age as soon as it is known.</param>
    /// <param name="requireReconsent">What the player agreed to so far does not count.</param>
    public void RequestAccess(RequestAccessData data, bool rejectionAllowed, bool sendAgeDataToServer, bool requireReconsent)
    {
        (m_requestAccessData, m_hasRecord) = (data, true);
        m_requireReconsent |= requireReconsent || (m_initialisationData.AppUsesBehaviouralAds && HasMoved(data));
        RoutineUtils.StopUtilRoutine(ref m_flowRoutine);
        m_flowRoutine = RoutineUtils.RunRoutine(RunLegalFlow(rejectionAllowed, sendAgeDataToServer));
    }

    /// <summary>Whether others decide for a player of this age.</summary>
    public bool IsUnderAge(int age) => GetAgeType(age) == AgeType.Under;

    private IEnumerator RunLegalFlow(bool rejectionAllowed, bool sendAgeDataToServer)
    {
        while (State == UpdateState.CheckingForUpdates)
        {
            yield return null;
        }
        if (m_requireReconsent)
        {
            m_requireReconsent = false;
            Forget();
        }
        if (CanShowSetAgeButton && m_requestAccessData.m_playerAge < 1)
        {
            yield return AskAge(sendAgeDataToServer);
        }
        bool isUnderAge = IsUnderAge(m_requestAccessData.m_playerAge), isGranted = true;
        if (m_currentCountry.RequiresConsent && !ConsentIsValid())
        {
            yield return AskConsent(isUnderAge, rejectionAllowed, answer => isGranted = answer);
        }
        m_useRestrictedAds = isUnderAge;
        if (isGranted && m_initialisationData.AppUsesBehaviouralAds)
        {
            yield return AskAdverts((IAdLegalPlugin)m_plugin);
        }
        if (isGranted)
        {
            m_plugin.OnAccessGranted(m_useRestrictedAds);
        }
        else
        {
            m_plugin.OnAccessRevoked(dueToOptOut: true);
        }
    }

    private IEnumerator AskAge(bool sendAgeDataToServer)
    {
        int? answer = null;
        m_plugin.RequestPlayerAge(age => answer = age);
        while (answer is null)
        {
            yield return null;
        }
        m_requestAccessData.m_playerAge = answer.Value;
        if (sendAgeDataToServer)
        {
            m_plugin.OnDataChange(m_requestAccessData);
        }
    }

    private IEnumerator AskConsent(bool isUnderAge, bool rejectionAllowed, Action<bool> onAnswer)
    {
        bool? answer = null;
        m_plugin.RequestConsent(isUnderAge, () => answer = true, rejectionAllowed ? () => answer = false : null);
        while (answer is null)
        {
            yield return null;
        }
        if (answer.Value)
        {
            RequestAccessData data = m_requestAccessData;
            (data.m_lastConsentedAge, data.m_lastConsentedTargetAge) = (data.m_playerAge, m_currentCountry.age);
            (data.m_lastConsentedLegalVersion, data.m_lastConsentedCountryVersion) = (m_cacheData.m_versionData.L, m_cacheData.m_versionData.C);
            (data.m_lastConsentedCountryCode, data.m_lastConsentedAppVersion) = (m_currentCountry.id, m_initialisationData.AppVersion);
            m_plugin.OnDataChange(data);
        }
        onAnswer(answer.Value);
    }

    /// <summary>What the player agreed to at another age does not count, nor do older documents.</summary>
    private bool ConsentIsValid() => m_requestAccessData.m_lastConsentedAge != 0
        && m_requestAccessData.m_lastConsentedAge == m_requestAccessData.m_playerAge
        && m_requestAccessData.m_lastConsentedLegalVersion >= m_cacheData.m_versionData.L;

    /// <summary>Where the law knows an age in between, an unknown age counts as young.</summary>
    private AgeType GetAgeType() => GetAgeType(m_requestAccessData.m_playerAge);

    private AgeType GetAgeType(int age)
    {
        Country country = m_currentCountry;
        if (country.overAge == NoOverAge)
        {
            return age == -1 || age >= country.age ? AgeType.Over : AgeType.Under;
        }
        return age >= country.overAge ? AgeType.Over : age < country.age ? AgeType.Under : AgeType.Mid;
    }
}
