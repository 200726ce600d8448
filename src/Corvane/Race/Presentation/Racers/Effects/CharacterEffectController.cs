using Corvane.Race.Simulation;
using Quillon.Collections;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Knows what is seen, heard and felt when something happens to a racer, and lets racers show it.</summary>
public sealed class CharacterEffectController : ComponentSingleton<CharacterEffectController>
{
    private readonly Dictionary<CharacterEffectType, CharacterEffect> m_characterEffects = [];
    private readonly Dictionary<Character, Dictionary<CharacterEffectType, CharacterEffect>> m_characterEffectOverrides = [];
    private readonly CharacterEffect[] m_characterEffectDefinitions = [];

    public void PlayCharacterEffect(Character character, CharacterEffectType type, CharacterColors colours, float scale) =>
        GetCharacterEffect(character, type)?.Play(Transform, character, colours, scale);

    public void StopCharacterEffect(Character character, CharacterEffectType type) => GetCharacterEffect(character, type)?.Stop(character);

    /// <summary>Ends everything that a racer shows.</summary>
    public void StopAllCharacterEffects(Character character)
    {
        foreach (CharacterEffect effect in m_characterEffects.Values)
        {
            effect.Stop(character);
        }
        foreach (CharacterEffect effect in m_characterEffectOverrides.GetValueOrDefault(character)?.Values ?? Enumerable.Empty<CharacterEffect>())
        {
            effect.Stop(character);
        }
    }

    public void EnableCharacterEffectEmissions(Character character, CharacterEffectType type, bool enable) => GetCharacterEffect(character, type)?.EnablePFXEmissions(character, enable);

    /// <summary>The racer's own effect for something, or everybody's, or null.</summary>
    public CharacterEffect? GetCharacterEffect(Character character, CharacterEffectType type) =>
        m_characterEffectOverrides.TryGetValue(character, out Dictionary<CharacterEffectType, CharacterEffect>? own) && own.TryGetValue(type, out CharacterEffect? effect)
            ? effect : m_characterEffects.GetValueOrDefault(type);

    /// <summary>Gives a racer an effect of its own in place of everybody's.</summary>
    public void RegisterCharacterEffectOverride(Character character, CharacterEffect effect)
    {
        effect.FindSound();
        m_characterEffectOverrides.TryGetOrNew(character)[effect.GetEffectType] = effect;
    }

    protected override void Awake()
    {
        base.Awake();
        foreach (CharacterEffect effect in m_characterEffectDefinitions)
        {
            m_characterEffects.TryAdd(effect.GetEffectType, effect);
        }
        foreach (CharacterEffectType type in Enum.GetValues<CharacterEffectType>())
        {
            m_characterEffects.TryAdd(type, new CharacterEffect(type));
            m_characterEffects[type].FindSound();
        }
    }

    protected override void Start()
    {
        foreach (CharacterEffect effect in m_characterEffects.Values)
        {
            effect.Prepare(Transform);
        }
    }
}
