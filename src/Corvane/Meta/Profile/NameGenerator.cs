using Corvane.Data;
using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Meta.Profile;

/// <summary>Makes up names such as players choose: two words of the current language.</summary>
public sealed class NameGenerator
{
    private readonly List<Strings> m_namePrefixes = [];
    private readonly List<Strings> m_nameSuffixes = [];
    private readonly Rng m_randomNumberGenerator;

    public NameGenerator(int seed)
    {
        m_randomNumberGenerator = new Rng(seed);
        foreach (Strings id in Enum.GetValues<Strings>().Where(StringTable.StringExists))
        {
            string name = id.GetString();
            if (name.StartsWith("NAME_PREFIX_", StringComparison.Ordinal))
            {
                m_namePrefixes.Add(id);
            }
            else if (name.StartsWith("NAME_SUFFIX_", StringComparison.Ordinal))
            {
                m_nameSuffixes.Add(id);
            }
        }
    }

    /// <summary>A name that players could choose; empty when the language has none.</summary>
    public string GetGeneratedName()
    {
        for (int attempt = 0; attempt < 100 && m_namePrefixes.Count > 0 && m_nameSuffixes.Count > 0; attempt++)
        {
            string prefix = StringTable.GetString(m_namePrefixes[m_randomNumberGenerator.Range(0, m_namePrefixes.Count)]);
            string suffix = StringTable.GetString(m_nameSuffixes[m_randomNumberGenerator.Range(0, m_nameSuffixes.Count)]);
            string name = $"{prefix} {suffix}";
            if (GlobalSettingsManager.Names.Fits(name))
            {
                return name;
            }
        }
        return "";
    }
}
