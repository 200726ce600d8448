using Tarvo.Enums;

namespace Corvane.Data.Drivers;

/// <summary>What is special about an effect that racers show.</summary>
public sealed class CharacterEffectDefinition(ClientDataApi.CharacterEffectDefinition record) : DataDefinition<CharacterEffectType, CharacterEffectDefinition>
{
    public CharacterEffectType Type => record.Type;

    /// <summary>Whether the whole team has a part in it.</summary>
    public bool TeamEffect => record.TeamEffect;
}
