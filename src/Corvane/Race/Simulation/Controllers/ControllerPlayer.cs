using Corvane.Data;
using Corvane.Input.Steering;
using Corvane.Race.Ai;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>Steers the player's racer as the player asks, and drives it on by itself after the finish.</summary>
public sealed class ControllerPlayer : ControllerCharacter
{
    private readonly float m_lookAhead = 0.4f;
    private AIMemory? m_aiMemory;
    private Behaviour_Base? m_behaviourRoot;

    public override void UpdateTarget(Vector3 position, Quaternion rotation, MainTrackMovementController movement, float dt)
    {
        if (m_aiMemory is { } memory && m_behaviourRoot is { } root)
        {
            AutoDrive(memory, root, position, rotation, movement, dt);
        }
        else
        {
            SetSteeringAngle(Character.Params.SteeringMaxAngle * (Character.EnableInput ? ControlSystemManager.Instance!.SteeringAmount : 0));
        }
    }

    protected override void Awake() => QXEventDispatch.RegisterInterest(EventNames.OnRacerFinishedRace, this);

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        if (Character.OrNull() is { IsFriendlyDominant: true } character && character.CharacterSessionIndex == sessionIndex)
        {
            m_aiMemory = new AIMemory();
            m_aiMemory.SetInputField(AIMemoryTypes.LookAhead, m_lookAhead);
            m_aiMemory.SetInputField(AIMemoryTypes.MaxSteeringDelta, GameDefinitionsLoader.RaceSettings.Settings.AiMaxSteeringDelta);
            m_aiMemory.SetInputField(AIMemoryTypes.MaxSteeringAmount, character.Params.SteeringMaxAngle);
            m_aiMemory.SetInputField(AIMemoryTypes.CharacterID, sessionIndex);
            m_behaviourRoot = ImportAITree.Instance.OrNull()?.GetPostRaceDrivingBehaviourTree()?.Behaviour;
            character.Params.SetSplineInfluenceOverride(character.Params.AISplineInfluence);
        }
    }

    private void AutoDrive(AIMemory memory, Behaviour_Base root, Vector3 position, Quaternion rotation, MainTrackMovementController movement, float dt)
    {
        memory.SetInputField(AIMemoryTypes.Position, position);
        memory.SetInputField(AIMemoryTypes.Rotation, rotation);
        memory.SetInputField(AIMemoryTypes.Speed, Character.CurrentSpeed);
        memory.SetInputField(AIMemoryTypes.MovementController, movement);
        memory.SetInputField(AIMemoryTypes.Steering, SteeringAngle);
        root.Update(memory, dt);
        SetSteeringAngle(memory.GetOutputField(AIMemoryTypes.Steering, 0f));
        Rubberbanding = memory.GetPersistentField(AIMemoryTypes.SpeedModifier, 0f);
    }
}
