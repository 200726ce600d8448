using Corvane.Race.Net;
using Corvane.Race.Track;

namespace Corvane.Race.Simulation;

/// <summary>Counts what the player's team collects of a set that lies along the track.</summary>
public sealed class CollectablesLeaderEvent(Character owner, CollectablesCommunityChallengeConfiguration configuration, bool canTeammatesCollect) : CharacterModifierEvent(owner)
{
    private readonly HashSet<int> m_collected = [];

    /// <summary>Comes with what was collected, by its number, and how many are now.</summary>
    public FastAction<int, int>? OnCollected { get; set; }

    public CollectablesCommunityChallengeConfiguration Configuration => configuration;

    protected override bool OnStart()
    {
        if (!Owner.IsLocal)
        {
            return false;
        }
        m_collected.Clear();
        QXEventDispatch.RegisterInterest(EventNames.CollectableCollected, this);
        return true;
    }

    private void Event_CollectableCollected(int index, Character character)
    {
        if (!character.IsFriendly || !(character.IsFriendlyDominant || canTeammatesCollect) || !m_collected.Add(index))
        {
            return;
        }
        Session session = RaceScene.Session;
        session.CurrentRunData.IncreaseRunStat("Collected.Collectable", session.ScoringKey);
        if (m_collected.Count == configuration.ContentCount)
        {
            session.CurrentRunData.IncreaseRunStat("Collected.CollectableBonus", session.ScoringKey);
        }
        OnCollected.Invoke(index, m_collected.Count);
    }
}
