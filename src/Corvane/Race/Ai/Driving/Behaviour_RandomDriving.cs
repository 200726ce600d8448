using Corvane.Race.Track;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Ai;

/// <summary>Wanders over the road.</summary>
public sealed class Behaviour_RandomDriving : Behaviour_Driving
{
    public bool ShouldRubberband = true;

    /// <summary>The largest angle to either side.</summary>
    public float SteeringRange;

    /// <summary>Seconds between two choices.</summary>
    public float SteeringIntervalMin;
    public float SteeringIntervalMax;

    protected override Node_Memory CreateMemory() => new RandomDriving_Memory();

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        Steer(memory, UpdateSteering(memory, timeDelta));
        if (ShouldRubberband)
        {
            Rubberband(memory);
        }
        return BehaviourStates.Running;
    }

    private float UpdateSteering(AIMemory memory, float timeDelta)
    {
        var own = (RandomDriving_Memory)MemoryOf(memory);
        own.UpdateTime -= timeDelta;
        if (own.UpdateTime > 0)
        {
            return memory.GetOutputField(AIMemoryTypes.Steering, 0f);
        }
        if (FindEdgeAhead(memory, Movement(memory).CurrentTrackPiece!, Rotation(memory), out _) is { } edge)
        {
            own.UpdateTime = SteeringIntervalMax;
            float max = memory.GetInputField(AIMemoryTypes.MaxSteeringAmount, 0f);
            return edge == Direction.Left ? max : -max;
        }
        own.UpdateTime = Rng.Shared.Range(SteeringIntervalMin, SteeringIntervalMax);
        return Rng.Shared.Range(-SteeringRange, SteeringRange);
    }
}
