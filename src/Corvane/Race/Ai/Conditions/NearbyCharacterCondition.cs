using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>A question about the racers around the runner.</summary>
public abstract class NearbyCharacterCondition : BehaviourCondition_Base
{
    public bool AnyRole;
    public bool IsDominant;
    public bool AnyTeam;
    public bool IsAlly;
    public CharacterProfile Profile;
    public bool ParticipantsOnly;
    public int ChunksToLookAhead = 1;
    public int ChunksToLookBehind = 1;
    public float DistanceTolerance = 10;

    private readonly List<int> m_nearby = new(32);

    protected CharacterFilter Filter => new(AnyRole, IsDominant, AnyTeam, IsAlly, Profile);

    protected static RaceWorldInformation World => RaceScene.Road;

    /// <summary>The session indices of the racers near the runner; the next call fills the same list.</summary>
    protected List<int> FindNearby(Character runner)
    {
        World.GetNearbyCharacters(m_nearby, runner.CharacterSessionIndex, ChunksToLookAhead, ChunksToLookBehind, ParticipantsOnly);
        return m_nearby;
    }
}
