namespace Quillon;

/// <summary>Lines that hold one of these texts are not kept.</summary>
public sealed class ExclusionList
{
    private bool m_enabled = true;

    public string Name { get; private set; } = "";

    public string[] Exclusions { get; private set; } = [];

    public bool Enabled
    {
        set => m_enabled = value;
    }

    public bool IsExcluded(string message) => m_enabled && Array.Exists(Exclusions, text => message.Contains(text, StringComparison.Ordinal));
}
