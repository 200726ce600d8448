namespace Quillon;

/// <summary>The content file with the settings.</summary>
public sealed class ConditionalOutputConfiguration : SingleDataAsset
{
    public const string FileName = "ConditionalOutputConfiguration";

    private readonly ConditionalOutputSettings m_conditionalOutputSettings = new();

    public ConditionalOutputSettings ConditionalOutputSettings => m_conditionalOutputSettings;
}
