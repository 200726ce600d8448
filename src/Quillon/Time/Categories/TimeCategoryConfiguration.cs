namespace Quillon;

/// <summary>All categories of time in the order in which they run. One of them is that of the whole engine.</summary>
public sealed class TimeCategoryConfiguration : SystemConfigurationAsset
{
    private readonly List<TimeCategoryObject> m_categoriesPrioritised = [];
    private readonly TimeCategoryObject? m_engineGlobalTime = null;

    /// <summary>There has to be one.</summary>
    public TimeCategoryObject EngineGlobalTime => m_engineGlobalTime.OrNull() ?? throw new InvalidOperationException("The time categories have none for the engine");

    public IReadOnlyList<TimeCategoryObject> PrioritisedCategories => m_categoriesPrioritised;

    public void AddCategory(TimeCategoryObject categoryObject)
    {
        if (!m_categoriesPrioritised.Contains(categoryObject))
        {
            m_categoriesPrioritised.Add(categoryObject);
        }
    }

    public void RemoveCategory(TimeCategoryObject categoryObject) => m_categoriesPrioritised.Remove(categoryObject);

    public TimeCategoryObject? GetTimeCategory(string timeCategoryName) => m_categoriesPrioritised.Find(category => category.Name == timeCategoryName);

    public override void Validate()
    {
    }
}
