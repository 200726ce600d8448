using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>A node that acts for a racer. Its rubber-banding holds for the nodes below it that have none of their own.</summary>
public class Behaviour_Character : Behaviour_Base
{
    /// <summary>A message that the racer shows while the node is active, or 0.</summary>
    public Strings FeedbackMessage;

    public AIBehaviourIconTypes BehaviourIcon;

    /// <summary>In order of distance.</summary>
    public List<RubberbandCascade> Rubberbands = [];

    public RubberbandTargetType? RubberbandTargetType;

    /// <summary>How far ahead of the other one the driver wants to be.</summary>
    public float? RubberbandOffsetDistance;

    protected override void OnEnter(AIMemory memory)
    {
        KeepRubberbanding(memory, Rubberbands, RubberbandTargetType, RubberbandOffsetDistance);
        if (FeedbackMessage != 0)
        {
            memory.SetPersistentField(AIMemoryTypes.FeedbackMessage, (int)FeedbackMessage);
        }
        if (BehaviourIcon != 0)
        {
            memory.SetPersistentField(AIMemoryTypes.BehaviourIcon, (int)BehaviourIcon);
        }
        base.OnEnter(memory);
    }

    protected override void OnLeave(AIMemory memory)
    {
        if (BehaviourIcon != 0)
        {
            memory.SetPersistentField(AIMemoryTypes.BehaviourIcon, 0);
        }
        base.OnLeave(memory);
    }

    /// <summary>The session index of the one to keep the distance to; -1 for nobody.</summary>
    protected int GetRubberbandTarget(AIMemory memory)
    {
        RubberbandTargetType type = RubberbandTargetType ?? memory.GetPersistentField(AIMemoryTypes.LastRubberbandTargetType, Ai.RubberbandTargetType.Default);
        int runner = memory.GetInputField(AIMemoryTypes.CharacterID, 0);
        RaceCharactersManager racers = RaceScene.Racers;
        switch (type)
        {
            case Ai.RubberbandTargetType.Default:
                bool isLeader = racers.GetCharacterFromSessionIndex(runner).OrNull()?.IsDominant == true;
                return isLeader ? racers.Player.OrNull()?.CharacterSessionIndex ?? -1 : memory.GetInputField(AIMemoryTypes.TeamLeader, -1);
            case Ai.RubberbandTargetType.MostAheadParticipant:
                return racers.GetLeadingSoloParticipant(runner);
            default:
                QXOutput.LogError($"Unsupported RubberbandTargetType '{type}'.");
                return -1;
        }
    }

    protected float GetRubberbandOffset(AIMemory memory) =>
        RubberbandOffsetDistance ?? memory.GetPersistentField(AIMemoryTypes.LastRubberbandOffsetDistance, 0f);

    protected static void GetVehicleHalfDimensions(AIMemory memory, out float halfLength, out float halfWidth)
    {
        TrackCollisionController? collision = Runner(memory).OrNull()?.TrackCollision;
        halfLength = collision?.ColliderHalfLength ?? TrackConstants.DefaultVehicleHalfLength;
        halfWidth = collision?.ColliderHalfWidth ?? TrackConstants.DefaultVehicleHalfWidth;
    }

    /// <summary>The racer for which the node acts, or null.</summary>
    protected static Character? Runner(AIMemory memory) =>
        RaceScene.Racers.GetCharacterFromSessionIndex(memory.GetInputField(AIMemoryTypes.CharacterID, -1));

    /// <summary>The leader of the runner's team, or null.</summary>
    protected static Character? TeamLeader(AIMemory memory) =>
        RaceScene.Session.GetPlayer(memory.GetInputField(AIMemoryTypes.CharacterID, 0)) is { } player
            ? RaceScene.Racers.GetDominantPlayerForTeam(player.TeamID) : null;

    internal static void KeepRubberbanding(AIMemory memory, List<RubberbandCascade> rubberbands, RubberbandTargetType? targetType, float? offset)
    {
        if (rubberbands.Count > 0)
        {
            memory.SetPersistentField(AIMemoryTypes.LastRubberbands, rubberbands);
        }
        if (targetType is { } type)
        {
            memory.SetPersistentField(AIMemoryTypes.LastRubberbandTargetType, type);
        }
        if (offset is { } distance)
        {
            memory.SetPersistentField(AIMemoryTypes.LastRubberbandOffsetDistance, distance);
        }
    }
}
