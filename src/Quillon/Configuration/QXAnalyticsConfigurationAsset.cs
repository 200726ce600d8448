/*
 * Holds one switch, on unless content says otherwise, and accepts whatever it holds: validating
 * reports nothing.
 */
namespace Quillon;

public sealed class QXAnalyticsConfigurationAsset : SystemConfigurationAsset
{
    private readonly bool m_enableEditorDataGeneration = true;

    public bool EnableEditorDataGeneration => m_enableEditorDataGeneration;

    public override void Validate() { }
}
