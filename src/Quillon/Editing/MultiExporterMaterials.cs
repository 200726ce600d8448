namespace Quillon.Editing;

/// <summary>Which materials an exported scene gets in place of its own.</summary>
public sealed class MultiExporterMaterials : Component
{
    private readonly string m_suffix = "";
    private readonly Material[] m_originalMaterials = [];
    private readonly Material[] m_replacementMaterials = [];

    public (string Suffix, IReadOnlyList<Material> Originals, IReadOnlyList<Material> Replacements) Settings => (m_suffix, m_originalMaterials, m_replacementMaterials);
}
