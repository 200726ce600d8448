using Corvane.Data;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Ai;

/// <summary>What all steering nodes share: turning the wheel in steps, keeping off the road's edges, and rubber-banding.</summary>
public abstract class Behaviour_Driving : Behaviour_Character
{
    /// <summary>How strongly the wheel answers an angle to the road.</summary>
    protected const float EdgeAngleToSteeringMultiplier = 1.7f;

    protected static MainTrackMovementController Movement(AIMemory memory) => memory.GetInputField<MainTrackMovementController>(AIMemoryTypes.MovementController)!;

    protected static Vector3 Position(AIMemory memory) => memory.GetInputField<Vector3>(AIMemoryTypes.Position);

    protected static Quaternion Rotation(AIMemory memory) => memory.GetInputField(AIMemoryTypes.Rotation, Quaternion.Identity);

    protected override void OnLeave(AIMemory memory)
    {
        base.OnLeave(memory);
        memory.ClearPersistentMemory(AIMemoryTypes.SpeedModifier);
    }

    /// <summary>The angle that brings the wheel nearer to a target, at most one step a decision.</summary>
    protected static float GetSteeringValueTo(AIMemory memory, float targetSteering)
    {
        float max = memory.GetInputField(AIMemoryTypes.MaxSteeringAmount, 0f);
        float delta = memory.GetInputField<FloatObject>(AIMemoryTypes.MaxSteeringDelta)?.Value ?? GameDefinitionsLoader.RaceSettings.Settings.AiMaxSteeringDelta;
        return Maths.MoveTowards(memory.GetInputField(AIMemoryTypes.Steering, 0f), Math.Clamp(targetSteering, -max, max), delta);
    }

    /// <summary>Steers away from an edge that the racer would touch soon, and tells which one it is.</summary>
    protected static Direction? SteeringEdgeCorrection(AIMemory memory, RuntimeTrackPiece currentTrackPiece, ref float currentSteering)
    {
        Quaternion rotation = Rotation(memory);
        float turn = currentSteering * memory.GetInputField(AIMemoryTypes.LookAhead, 0f);
        Quaternion predicted = Maths.AngleAxis(turn, Vector3.Transform(Vector3.UnitY, rotation)) * rotation;
        if (FindEdgeAhead(memory, currentTrackPiece, predicted, out Quaternion road) is not { } edge)
        {
            return null;
        }
        float angle = AngleToRoad(predicted, road);
        if (angle >= 0 != (edge == Direction.Right))
        {
            currentSteering = GetSteeringValueTo(memory, angle * EdgeAngleToSteeringMultiplier);
        }
        return edge;
    }

    /// <summary>The edge that the racer touches a moment ahead if it keeps a heading, or null.</summary>
    protected static Direction? FindEdgeAhead(AIMemory memory, RuntimeTrackPiece currentTrackPiece, Quaternion heading, out Quaternion road)
    {
        float ahead = memory.GetInputField(AIMemoryTypes.Speed, 0f) * memory.GetInputField(AIMemoryTypes.LookAhead, 0f);
        Vector3 position = Position(memory) + (Vector3.Transform(Vector3.UnitZ, heading) * ahead);
        RuntimeTrackPiece? piece = currentTrackPiece;
        SplinePosition place = ZKR_SplineUtilities.GetClosestSplinePositionFromAdjacentSplines(position, ref piece, null, Direction.Forward, false);
        Vector3 point = default;
        road = Quaternion.Identity;
        place.GetTransform(ref point, ref road);
        GetVehicleHalfDimensions(memory, out float halfLength, out float halfWidth);
        return ZKR_SplineUtilities.IsGrindingEdge(piece!, position, heading, place, Vector3.Transform(Vector3.UnitX, road), halfLength, halfWidth, 0);
    }

    /// <summary>By how many degrees the road runs further to the right than a heading.</summary>
    protected static float AngleToRoad(Quaternion heading, Quaternion road) =>
        Vector3.Transform(Vector3.UnitZ, heading).SignedVectorAngle(Vector3.Transform(Vector3.UnitZ, road), Vector3.Transform(Vector3.UnitY, road));

    /// <summary>How much faster or slower the driver goes to keep its distance to the target; 0 before the start and after the finish.</summary>
    protected float ApplyRubberbanding(AIMemory memory, int? target = null, float? offset = null)
    {
        RaceWorldInformation world = RaceScene.Road;
        int other = target ?? GetRubberbandTarget(memory);
        float distance = world.GetCharacterDistanceFromEnd(memory.GetInputField(AIMemoryTypes.CharacterID, 0));
        if (other < 0 || RaceScene.Rules.GetLapTimeInSecs(0) <= 0 || distance <= 0)
        {
            return 0;
        }
        return GetSpeedModifier(memory, world.GetCharacterDistanceFromEnd(other) - (offset ?? GetRubberbandOffset(memory)) - distance);
    }

    /// <summary>Reads the node's curve, or the one in force, at a gap.</summary>
    protected float GetSpeedModifier(AIMemory memory, float distance)
    {
        List<RubberbandCascade>? curve = Rubberbands.Count > 0 ? Rubberbands : memory.GetPersistentField<List<RubberbandCascade>>(AIMemoryTypes.LastRubberbands);
        if (curve is not { Count: > 0 })
        {
            return 0;
        }
        for (int i = 0; i < curve.Count; i++)
        {
            if (curve[i].Distance > distance)
            {
                return i == 0 ? curve[0].SpeedModifier : Maths.Lerp(curve[i - 1].SpeedModifier, curve[i].SpeedModifier, Maths.InverseLerp(curve[i - 1].Distance, curve[i].Distance, distance));
            }
        }
        return curve[^1].SpeedModifier;
    }

    protected static void Steer(AIMemory memory, float steering) => memory.SetOutputField(AIMemoryTypes.Steering, steering);

    protected void Rubberband(AIMemory memory, int? target = null, float? offset = null) =>
        memory.SetPersistentField(AIMemoryTypes.SpeedModifier, ApplyRubberbanding(memory, target, offset));
}
