namespace Quillon;

public sealed partial class LegalModule
{
    /// <summary>What a player agreed to last, and how old the player was then. Zeros stand for what was never agreed to.</summary>
    public sealed class RequestAccessData
    {
        public int m_playerAge = -1;
        public int m_lastConsentedAge;
        public int m_lastConsentedTargetAge;
        public int m_lastConsentedLegalVersion;
        public int m_lastConsentedCountryVersion;
        public int m_lastConsentedAdAge;
        public int m_lastConsentedTargetAdAge;
        public string m_lastConsentedCountryCode = "";
        public string m_lastConsentedAppVersion = "";
        public AdType m_adType;

        /// <summary>The game asks at its very first start, where some laws want less to be asked.</summary>
        public bool m_initialBoot;

        internal void ResetConsent()
        {
            m_lastConsentedAge = m_lastConsentedTargetAge = m_lastConsentedLegalVersion = m_lastConsentedCountryVersion = 0;
            m_lastConsentedCountryCode = m_lastConsentedAppVersion = "";
        }

        internal void ResetAdConsent() => (m_lastConsentedAdAge, m_lastConsentedTargetAdAge, m_adType) = (0, 0, AdType.None);
    }
}
