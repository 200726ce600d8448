using Tarvo.Enums;

namespace Corvane.Meta.Tutorial;

/// <summary>Says which phase has taken the place of others: whoever has one of them done, or is in one, is led to it.</summary>
public sealed class FTUEPhaseMigrationData : DataAsset
{
    private readonly FTUEPhase[] m_deprecatedPhases = [];
    private readonly FTUEPhase m_migratedPhase = FTUEPhase.None;

    public IReadOnlyList<FTUEPhase> GetDeprecatedPhases() => m_deprecatedPhases;

    public FTUEPhase GetMigratedPhase() => m_migratedPhase;
}
