using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Has the runner more than so many metres to go?</summary>
public sealed class BehaviourCondition_CharacterNearFinish : BehaviourCondition_Base
{
    public float MaxDistance;

    public override bool TestCondition(AIMemory memory) =>
        Runner(memory) is { } runner && RaceWorldInformation.Instance!.GetCharacterDistanceFromEnd(runner.CharacterSessionIndex) > MaxDistance;
}

/// <summary>Is a team's leader ahead of the runner?</summary>
public sealed class BehaviourCondition_DominantCharacterIsAhead : BehaviourCondition_Base
{
    public bool IsAlly;
    public bool ParticipantsOnly;

    public override bool TestCondition(AIMemory memory)
    {
        if (Runner(memory) is not { } runner)
        {
            return false;
        }
        RaceWorldInformation world = RaceWorldInformation.Instance!;
        float distance = world.GetCharacterDistanceFromEnd(runner.CharacterSessionIndex);
        IReadOnlyList<Character> racers = RaceCharactersManager.Instance!.Characters;
        for (int i = 0; i < racers.Count; i++)
        {
            Character other = racers[i];
            if (other != runner && other.IsDominant && (!ParticipantsOnly || other.SessionPlayer!.IsParticipant)
                && CharacterFilter.AreAllies(runner, other) == IsAlly && world.GetCharacterDistanceFromEnd(other.CharacterSessionIndex) < distance)
            {
                return true;
            }
        }
        return false;
    }
}

/// <summary>Is the lane ahead free of things of some kinds, and the one beside it, if the runner leans over to it?</summary>
public sealed class BehaviourCondition_LaneIsClear : BehaviourCondition_Base
{
    public List<TrackObjectTypes> ObjectTypes = [];
    public float DistanceAhead = 30;

    private readonly List<RuntimeTrackPiece> m_path = [];

    public override bool TestCondition(AIMemory memory)
    {
        RaceWorldInformation world = RaceWorldInformation.Instance!;
        if (world.GetLocationForCharacterIndex(memory.GetInputField(AIMemoryTypes.CharacterID, 0)) is not { } location)
        {
            return false;
        }
        ZKR_SplineUtilities.GetPathPieces(m_path, TracksLoader.Instance!.CurrentTrack!.GetTrackPieceFromID(location.TrackPieceID), location.SplineDistance, DistanceAhead);
        return !world.PathContainsObject(m_path, ObjectTypes, location.SplineDistance, DistanceAhead)
            && !LaneView.LeansToOccupiedLane(memory.GetInputField<MainTrackMovementController>(AIMemoryTypes.MovementController)!, ObjectTypes, DistanceAhead);
    }
}

/// <summary>Does the track carry a markup where the runner is?</summary>
public sealed class BehaviourCondition_TrackHasTag : BehaviourCondition_Base
{
    public TrackMarkupTypes TrackMarkup = TrackMarkupTypes.DriftLane;

    public override bool TestCondition(AIMemory memory) =>
        memory.GetInputField<MainTrackMovementController>(AIMemoryTypes.MovementController) is { } movement
        && movement.CurrentTrackPiece?.ContainsMarkupType(TrackMarkup, movement.SplineDistance) == true;
}
