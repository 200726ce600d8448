using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Lets the player's racer show an effect when a count of the race has grown: first what belongs to the count itself, then what belongs to the groups it is in.</summary>
public sealed class CharacterEffectEventListener : ComponentSingleton<CharacterEffectEventListener>
{
    private readonly StatEffects[] m_onScoringStatIncreased = [];
    private readonly Dictionary<string, CharacterEffectType[]> m_effectsOf = [];
    private NodeTree<ScoringData> m_onScoringStatIncreasedTree = new(new ScoringData(""));

    protected override void OnEnable()
    {
        m_effectsOf.Clear();
        m_onScoringStatIncreasedTree = new NodeTree<ScoringData>(new ScoringData(""));
        foreach (StatEffects entry in m_onScoringStatIncreased)
        {
            NodeTree<ScoringData> node = m_onScoringStatIncreasedTree;
            foreach (string part in entry.Stat.Split('.'))
            {
                node = node.FindChild(data => data.Stat == part) ?? node.AddChild(new ScoringData(part));
            }
            node.Data.EffectTypes.AddRange(entry.Effects);
        }
        QXEventDispatch.RegisterInterest(EventNames.OnScoringStatIncreased, this);
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnScoringStatIncreased(string stat, int value)
    {
        if (RaceScene.Player is not { IsInitialised: true } player)
        {
            return;
        }
        if (!m_effectsOf.TryGetValue(stat, out CharacterEffectType[]? effects))
        {
            m_effectsOf[stat] = effects = [.. FindEffects(stat)];
        }
        foreach (CharacterEffectType effect in effects)
        {
            player.Emitters.PlayCharacterEffect(effect);
        }
    }

    private IEnumerable<CharacterEffectType> FindEffects(string stat)
    {
        NodeTree<ScoringData>? node = m_onScoringStatIncreasedTree;
        foreach (string part in stat.Split('.'))
        {
            if (node.FindChild(data => data.Stat == part) is not { } next)
            {
                break;
            }
            node = next;
        }
        for (; node is not null; node = node.Parent)
        {
            foreach (CharacterEffectType effect in node.Data.EffectTypes)
            {
                yield return effect;
            }
        }
    }

    /// <summary>Effects for a count, whose name has parts with dots between them.</summary>
    public sealed class StatEffects
    {
        public string Stat { get; set; } = "";

        public CharacterEffectType[] Effects { get; set; } = [];
    }

    private sealed record ScoringData(string Stat)
    {
        public List<CharacterEffectType> EffectTypes { get; } = [];
    }
}
