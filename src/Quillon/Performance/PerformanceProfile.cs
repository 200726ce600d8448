namespace Quillon;

/// <summary>Which quality a kind of device gets of each feature; Medium where nothing is said.</summary>
public class PerformanceProfile : DataAssetWithGuid
{
    private readonly List<PerformanceAttribute> m_attributes = [];

    /// <summary>Comes when an editor has changed the profile.</summary>
    public event Action? OnProfileUpdated;

    /// <summary>What the profile says something about.</summary>
    public IReadOnlyList<PerformanceAttribute> Attributes => m_attributes;

    public PerformanceAttribute? GetAttribute(ScalableFeature feature) => GetAttribute(feature.ID);

    public PerformanceAttribute? GetAttribute(string feature) => m_attributes.Find(attribute => attribute.Feature.OrNull()?.ID == feature);

    /// <summary>Whether the device bears a feature at least in this quality.</summary>
    public bool IsSupported(PerformanceAttribute requiredAttribute) => LevelOf(requiredAttribute) >= requiredAttribute.Level;

    public bool IsExactlySupported(PerformanceAttribute requiredAttribute) => LevelOf(requiredAttribute) == requiredAttribute.Level;

    public override void EditorValidate() => OnProfileUpdated?.Invoke();

    protected void Add(PerformanceAttribute attribute) => m_attributes.Add(attribute);

    private QualityLevel LevelOf(PerformanceAttribute required) => GetAttribute(required.Feature!)?.Level ?? QualityLevel.Medium;
}
