using Corvane.Race.Simulation;
using Corvane.Race.Track;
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

    private readonly List<int> m_nearby = [];

    protected CharacterFilter Filter => new(AnyRole, IsDominant, AnyTeam, IsAlly, Profile);

    protected static RaceWorldInformation World => RaceWorldInformation.Instance!;

    /// <summary>The session indices of the racers near the runner; the next call fills the same list.</summary>
    protected List<int> FindNearby(Character runner)
    {
        World.GetNearbyCharacters(m_nearby, runner.CharacterSessionIndex, ChunksToLookAhead, ChunksToLookBehind, ParticipantsOnly);
        return m_nearby;
    }
}

/// <summary>Is a racer near a place so many metres behind the runner, or ahead for a negative distance?</summary>
public class BehaviourCondition_CharacterIsClose : NearbyCharacterCondition
{
    /// <summary>Ask about the one to whom the driver keeps its distance.</summary>
    public bool UseRubberbandTarget;
    public bool IsInSameLane;
    public float OffsetDistance;

    private readonly List<int> m_path = [];

    public override bool TestCondition(AIMemory memory)
    {
        if (Runner(memory) is not { } runner)
        {
            return false;
        }
        float reference = World.GetCharacterDistanceFromEnd(runner.CharacterSessionIndex) + (UseRubberbandTarget ? GetRubberbandOffset(memory) : OffsetDistance);
        if (UseRubberbandTarget)
        {
            return IsValid(runner, GetRubberbandTarget(memory), reference);
        }
        foreach (int index in FindNearby(runner))
        {
            if (IsValid(runner, index, reference))
            {
                return true;
            }
        }
        return false;
    }

    protected virtual bool IsWithin(float distanceFromEnd, float reference) => Math.Abs(distanceFromEnd - reference) < DistanceTolerance;

    private bool IsValid(Character runner, int index, float reference)
    {
        if (RaceCharactersManager.Instance!.GetCharacterFromSessionIndex(index) is not { } other
            || !Filter.Accepts(runner, other) || !IsWithin(World.GetCharacterDistanceFromEnd(index), reference))
        {
            return false;
        }
        if (!IsInSameLane)
        {
            return true;
        }
        ZKR_SplineUtilities.GetPath(m_path, other.TrackMovementController.CurrentTrackPiece, ChunksToLookBehind, ChunksToLookAhead);
        return m_path.Contains(runner.TrackMovementController.CurrentTrackPiece!.Identifier);
    }
}

/// <summary>The same about racers level with or behind that place.</summary>
public sealed class BehaviourCondition_CharacterIsCloseBehind : BehaviourCondition_CharacterIsClose
{
    protected override bool IsWithin(float distanceFromEnd, float reference) => reference <= distanceFromEnd && base.IsWithin(distanceFromEnd, reference);
}

/// <summary>Will the runner and another racer meet if both go straight on?</summary>
public sealed class BehaviourCondition_CharacterWillCollide : NearbyCharacterCondition
{
    private const float Step = 0.1f;

    public CharacterProfile IgnoreProfile;

    /// <summary>Ask only about racers ahead.</summary>
    public bool IsAhead;

    /// <summary>Ask only about racers behind.</summary>
    public bool IsBehind;
    public float SecondsAhead = 1;

    public override bool TestCondition(AIMemory memory)
    {
        if (Runner(memory) is not { } runner)
        {
            return false;
        }
        float distance = World.GetCharacterDistanceFromEnd(runner.CharacterSessionIndex);
        foreach (int index in FindNearby(runner))
        {
            Character other = RaceCharactersManager.Instance!.GetCharacterFromSessionIndex(index)!;
            bool leads = distance < World.GetCharacterDistanceFromEnd(index);
            if (Filter.Accepts(runner, other) && (IgnoreProfile == 0 || other.Params.Profile != IgnoreProfile) && !(leads ? IsAhead : IsBehind) && WillOverlap(runner, other))
            {
                Vector3 side = Vector3.Transform(runner.CurrentPosition - other.CurrentPosition, Quaternion.Conjugate(runner.CurrentRotation));
                ((AvoidObject_Memory)MemoryOf(memory)).CheckLeftSideFirst = side.X > 0;
                return true;
            }
        }
        return false;
    }

    protected override Node_Memory CreateMemory() => new AvoidObject_Memory();

    /// <summary>The tolerance is compared with the square of the distance: 10 means a little more than 3 metres.</summary>
    private bool WillOverlap(Character runner, Character other)
    {
        for (float time = SecondsAhead; ; time -= Step)
        {
            if (Vector3.DistanceSquared(PlaceIn(runner, time), PlaceIn(other, time)) < DistanceTolerance)
            {
                return true;
            }
            if (time <= Step)
            {
                return false;
            }
        }
    }

    private static Vector3 PlaceIn(Character character, float time) =>
        character.CurrentPosition + (Vector3.Transform(Vector3.UnitZ, character.CurrentRotation) * Math.Max(character.CurrentSpeed * time, 0));
}

/// <summary>Is the racer that the input names near the place that the runner is at? Projectiles ask it about their target.</summary>
public sealed class BehaviourCondition_SpecificCharacterIsClose : BehaviourCondition_Base
{
    public int ChunksToLookAhead = 1;
    public int ChunksToLookBehind = 1;
    public float DistanceTolerance = 10;
    public bool ParticipantsOnly;

    private readonly List<int> m_nearby = [];

    public override bool TestCondition(AIMemory memory)
    {
        if (Runner(memory) is not { TrackMovementController.CurrentTrackPiece: { } piece } target)
        {
            return false;
        }
        RaceWorldInformation.Instance!.GetNearbyCharactersOfChunk(m_nearby, piece.ChunkID, ChunksToLookAhead, ChunksToLookBehind, -1, ParticipantsOnly);
        Vector3 position = memory.GetInputField<Vector3>(AIMemoryTypes.Position);
        return m_nearby.Contains(target.CharacterSessionIndex) && Vector3.DistanceSquared(target.CurrentPosition, position) < DistanceTolerance * DistanceTolerance;
    }
}
