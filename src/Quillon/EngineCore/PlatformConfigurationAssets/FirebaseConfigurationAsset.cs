/*
 * Carries the Firebase choices of a build as read-only values: whether integration is automatic,
 * where two service files lie and whether a configure call is injected; Validate accepts them
 * unchecked.
 */
namespace Quillon;

public sealed class FirebaseConfigurationAsset : SystemConfigurationAsset
{
    private readonly bool m_automaticIntegration = true;
    private readonly string m_googleServicesJsonPath = "";
    private readonly string m_googleServiceInfoPlist = "";
    private readonly bool m_injectFirebaseConfigure = false;

    public bool AutomaticIntegration => m_automaticIntegration;

    public string GoogleServicesJsonPath => m_googleServicesJsonPath;

    public string GoogleServiceInfoPlist => m_googleServiceInfoPlist;

    public bool InjectFirebaseConfigureCall => m_injectFirebaseConfigure;

    public override void Validate() { }
}
