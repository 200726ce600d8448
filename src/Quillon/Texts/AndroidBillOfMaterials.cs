namespace Quillon.Texts;

/// <summary>A library that says in which versions others come.</summary>
public class AndroidBillOfMaterials(string name, Version version) : AndroidGradleDependency(name, version)
{
    private readonly AndroidGradleDependency[] m_versionControlledDependencies = [];

    public override void Validate() => Array.ForEach(m_versionControlledDependencies, dependency => dependency.Validate());
}
