namespace Quillon;

/// <summary>How fast some categories of time run. The others run as they did.</summary>
public sealed class TimeSetting : IAfterLoad
{
    public const float DefaultTimescale = 1;

    /// <summary>What a scene or an asset says; it counts once, when that is read.</summary>
    private readonly TimeCategorySetting[] m_list = [];
    private readonly Dictionary<TimeCategoryObject, float> m_overrides = [];

    public IReadOnlyDictionary<TimeCategoryObject, float> OverrideDictionaryLookup => m_overrides;

    /// <summary>A setting for all categories that there are.</summary>
    public static TimeSetting GetDefault(float scaling = DefaultTimescale)
    {
        TimeCategoryConfiguration configuration = SystemConfiguration.GetConfig<TimeCategoryConfiguration>();
        configuration.AddCategory(configuration.EngineGlobalTime);
        var setting = new TimeSetting();
        foreach (TimeCategoryObject category in configuration.PrioritisedCategories)
        {
            setting.SetCategory(category, scaling);
        }
        return setting;
    }

    public static TimeSetting Clone(TimeSetting baseSetting)
    {
        var copy = new TimeSetting();
        copy.Copy(baseSetting);
        return copy;
    }

    public void Copy(TimeSetting other)
    {
        m_overrides.Clear();
        foreach ((TimeCategoryObject category, float scale) in other.m_overrides)
        {
            m_overrides.Add(category, scale);
        }
    }

    public void SetCategory(TimeCategoryObject timeCategory, float timeScale) => m_overrides[timeCategory] = timeScale;

    public float GetOverrideWithDefault(TimeCategoryObject category, float defaultValue) => m_overrides.GetValueOrDefault(category, defaultValue);

    /// <summary>Takes the categories that this setting names to a share of the way between two others.</summary>
    public void Lerp(TimeSetting from, TimeSetting to, float t)
    {
        foreach (TimeCategoryObject category in m_overrides.Keys)
        {
            m_overrides[category] = float.Lerp(from.GetOverrideWithDefault(category, DefaultTimescale), to.GetOverrideWithDefault(category, DefaultTimescale), Math.Clamp(t, 0, 1));
        }
    }

    /// <exception cref="ArgumentException">A category is missing, or named twice.</exception>
    void IAfterLoad.OnAfterLoad() => Array.ForEach(m_list, one => m_overrides.Add(one.Category, one.Timescale));

    /// <summary>A category with its speed, as files write it.</summary>
    public sealed class TimeCategorySetting
    {
        private readonly TimeCategoryObject m_category = null!;
        private readonly float m_timescale = DefaultTimescale;

        public TimeCategoryObject Category => m_category;

        public float Timescale => m_timescale;
    }
}
