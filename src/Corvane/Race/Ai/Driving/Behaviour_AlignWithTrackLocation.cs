using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Holds a place on the track that the runner was given.</summary>
public sealed class Behaviour_AlignWithTrackLocation() : Behaviour_HitTrackObject(TrackObjectTypes.None)
{
    public float MaxSteeringAmount = 10;
    public float LookAhead;

    public override bool CanEnter(AIMemory memory) => memory.GetPersistentField<TrackObjectLocation>(AIMemoryTypes.Position) is not null;

    public override bool CanLeave(AIMemory memory) => false;

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        TrackObjectLocation target = memory.GetPersistentField<TrackObjectLocation>(AIMemoryTypes.Position)!;
        SteerTo(memory, target);
        memory.SetInputField(AIMemoryTypes.MaxSteeringAmount, MaxSteeringAmount);
        memory.SetInputField(AIMemoryTypes.LookAhead, LookAhead);
        Vector3 road = Vector3.Transform(Vector3.UnitZ, Movement(memory).SplineRotation);
        memory.SetPersistentField(AIMemoryTypes.SpeedModifier, GetSpeedModifier(memory, -Vector3.Dot(target.Position - Position(memory), road)));
        Show(memory, target.Position);
        return BehaviourStates.Running;
    }
}
