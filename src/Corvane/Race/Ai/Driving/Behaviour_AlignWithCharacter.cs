using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Drives in another racer's lane: to help, to defend or to hinder it.</summary>
public sealed class Behaviour_AlignWithCharacter() : Behaviour_HitTrackObject(TrackObjectTypes.None)
{
    public bool AnyRole;
    public bool IsDominant;
    public bool AnyTeam;
    public bool IsAlly;
    public CharacterProfile Profile;
    public bool ParticipantsOnly;
    public bool UseRubberbandTarget;
    public int ChunksToLookBehind = 2;

    /// <summary>How far ahead of the other one the racer wants to be, and how near to that place counts as there.</summary>
    public float OffsetDistance;
    public float DistanceTolerance;

    /// <summary>Drive at the other one's speed once there.</summary>
    public bool MatchCharacterSpeed;
    public float AlignmentRubberbanding = 0.4f;

    /// <summary>The camera's state once the racer is there, or 0 to leave the camera alone.</summary>
    public CameraStates CameraState;
    public bool FocusCameraOnAI;

    private readonly List<int> m_nearby = new(32);
    private readonly List<int> m_path = new(32);

    public override bool CanEnter(AIMemory memory)
    {
        if (Runner(memory) is not { } runner)
        {
            return false;
        }
        World.GetNearbyCharacters(m_nearby, runner.CharacterSessionIndex, ChunksToLookAhead, ChunksToLookBehind, ParticipantsOnly);
        int target = GetRubberbandTarget(memory);
        target = !UseRubberbandTarget ? GetClosestCharacterID(runner) : m_nearby.Contains(target) && IsCharacterValid(runner, target) ? target : -1;
        ((CharacterAlign_Memory)MemoryOf(memory)).TargetCharacterIndex = target;
        return target >= 0;
    }

    public override bool CanLeave(AIMemory memory) => IsPastExitTime(memory);

    protected override Node_Memory CreateMemory() => new CharacterAlign_Memory();

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        int aligned = ((CharacterAlign_Memory)MemoryOf(memory)).TargetCharacterIndex, target = UseRubberbandTarget ? GetRubberbandTarget(memory) : aligned;
        if (World.GetLocationForCharacterIndex(target) is not { } location || Runner(memory) is not { } runner)
        {
            return BehaviourStates.Failure;
        }
        ZKR_SplineUtilities.GetPath(m_path, RaceScene.Track.GetTrackPieceFromID(location.TrackPieceID), ChunksToLookBehind, ChunksToLookAhead);
        if (m_path.Count == 0)
        {
            return BehaviourStates.Failure;
        }
        SteerTo(memory, location);
        Rubberband(memory, target, UseRubberbandTarget ? GetRubberbandOffset(memory) : OffsetDistance);
        Show(memory, location.Position);
        KeepPlace(memory, runner, aligned);
        return BehaviourStates.Running;
    }

    protected override void OnLeave(AIMemory memory)
    {
        memory.ClearPersistentMemory(AIMemoryTypes.DesiredSpeed);
        SetCamera(memory, CameraStates.Following, false);
        memory.SetPersistentField(AIMemoryTypes.FocusCameraOnAI, false);
        base.OnLeave(memory);
    }

    /// <summary>Once the racer is where it wants to be, it matches speed and may take the camera.</summary>
    private void KeepPlace(AIMemory memory, Character runner, int target)
    {
        float gap = World.GetCharacterDistanceFromEnd(target) - World.GetCharacterDistanceFromEnd(runner.CharacterSessionIndex) - OffsetDistance;
        if (Math.Abs(gap) >= DistanceTolerance)
        {
            memory.ClearPersistentMemory(AIMemoryTypes.DesiredSpeed);
            SetCamera(memory, CameraStates.Following, false);
            return;
        }
        SetCamera(memory, CameraState, FocusCameraOnAI);
        if (MatchCharacterSpeed)
        {
            float speed = RaceScene.Racers.GetCharacterFromSessionIndex(target)!.CurrentSpeed;
            memory.SetPersistentField(AIMemoryTypes.DesiredSpeed, speed - (gap / DistanceTolerance * AlignmentRubberbanding * speed));
        }
    }

    private void SetCamera(AIMemory memory, CameraStates state, bool focusOnRacer)
    {
        if (CameraState != CameraStates.Off)
        {
            memory.SetPersistentField(AIMemoryTypes.CameraState, (int)state);
            memory.SetPersistentField(AIMemoryTypes.FocusCameraOnAI, focusOnRacer);
        }
    }

    private bool IsCharacterValid(Character runner, int index) =>
        RaceScene.Racers.GetCharacterFromSessionIndex(index) is { } other
        && new CharacterFilter(AnyRole, IsDominant, AnyTeam, IsAlly, Profile).Accepts(runner, other);

    private int GetClosestCharacterID(Character runner)
    {
        float distance = World.GetCharacterDistanceFromEnd(runner.CharacterSessionIndex);
        (int closest, float best) = (-1, float.MaxValue);
        foreach (int index in m_nearby)
        {
            float gap = Math.Abs(World.GetCharacterDistanceFromEnd(index) - distance);
            if (gap < best && IsCharacterValid(runner, index))
            {
                (closest, best) = (index, gap);
            }
        }
        return closest;
    }
}
