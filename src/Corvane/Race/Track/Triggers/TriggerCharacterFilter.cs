using Corvane.Race.Simulation;

namespace Corvane.Race.Track;

/// <summary>Which racers a trigger affects.</summary>
public sealed class TriggerCharacterFilter
{
    private readonly FilterType m_filterType;
    private readonly int m_specificIndex;

    public enum FilterType { AnyCharacter, AnyAICharacter, OnlyPlayer, SpecificIndex }

    public bool AffectsCharacter(CharacterBase character) => m_filterType switch
    {
        FilterType.AnyAICharacter => !character.IsFriendlyDominant,
        FilterType.OnlyPlayer => character.IsFriendlyDominant,
        FilterType.SpecificIndex => character.CharacterSessionIndex == m_specificIndex,
        _ => true,
    };
}
