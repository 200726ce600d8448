using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Tarvo.Enums;
using RaceData = ClientDataApi.RaceData;
using Record = ClientDataApi.CharacterDefinition;

namespace Corvane.Race.Ai;

/// <summary>Steers a computer driver: its behaviour tree decides a few times a second, and the wheel moves evenly from one decision to the next.</summary>
public sealed partial class ControllerAI : ControllerCharacter
{
    private readonly float m_lookAhead = 0.4f;
    private readonly float m_maxSteeringAmount = 45;
    private readonly float m_rubberBandingDistance = 50;

    private readonly AIMemory m_aiMemory = new();
    private readonly SystemRef<AIScheduleManager> m_aiSchedulerRef = ProcessManager.GetSystemRef<AIScheduleManager>();
    private readonly Action m_preUpdate;
    private readonly Action m_postUpdate;

    private Behaviour_Base? m_behaviourRoot;
    private float m_targetSteeringAngle;
    private float m_startSteeringAmount;
    private float m_maxSteeringProportion = 1;
    private double m_steeringTime;
    private bool m_isActive;
    private Vector3 m_position;
    private Quaternion m_rotation;

    public ControllerAI() => (m_preUpdate, m_postUpdate) = (TellTree, FollowTree);

    public override void Initialise(Character character)
    {
        base.Initialise(character);
        CharacterDefinition definition = CharacterDefinition.Get(character.CharacterID)!;
        m_behaviourRoot = ChooseTree(character, definition)?.Behaviour;
        m_behaviourRoot?.Prepare(m_aiMemory);
        m_aiMemory.SetInputField(AIMemoryTypes.LookAhead, m_lookAhead);
        m_aiMemory.SetInputField(AIMemoryTypes.RubberbandingDistance, m_rubberBandingDistance);
        m_aiMemory.SetInputField(AIMemoryTypes.CharacterID, character.CharacterSessionIndex);
        m_aiMemory.SetInputField(AIMemoryTypes.Profile, (int)definition.CharacterProfile);
        m_aiMemory.SetInputField(AIMemoryTypes.MaxSteeringDelta, GameDefinitionsLoader.RaceSettings.Settings.AiMaxSteeringDelta);
        m_aiMemory.SetInputField(AIMemoryTypes.TeamLeader,
            RaceScene.Racers.GetDominantPlayerForTeam(character.SessionPlayer!.TeamID).OrNull()?.CharacterSessionIndex ?? -1);
        SetTraits(character, definition.Record, GameDefinitionsLoader.RaceSettings.Settings);
        m_targetIndicator = CharacterDefaultParameters.Instance!.InstantiateDriverTarget(character);
        SetUpLogFile(character.CharacterID.GetString());
        SceneObject.AddComponent<AISteeringAdjuster>();
        QXEventDispatch.RegisterInterest(EventNames.OnEnterRunning, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRacerFinishedRace, this);
    }

    /// <summary>Lets the driver turn its wheel by this share of what it may.</summary>
    public void SetSteeringProportion(float value) => m_maxSteeringProportion = value;

    /// <summary>Gives the driver another tree from now on.</summary>
    public void OverrideAIBehaviour(Behaviour_Base newRoot)
    {
        m_behaviourRoot?.Leave(m_aiMemory);
        m_aiMemory.ClearAllNodeMemories();
        m_behaviourRoot = newRoot;
    }

    public override void UpdateTarget(Vector3 position, Quaternion rotation, MainTrackMovementController movement, float dt)
    {
        if (m_behaviourRoot is null || m_aiSchedulerRef.GetSafe() is not { } scheduler)
        {
            return;
        }
        (m_position, m_rotation) = (position, rotation);
        scheduler.ScheduleUpdate(this, m_behaviourRoot, m_aiMemory, m_preUpdate, m_postUpdate);
        float left = Maths.Clamp01((float)(m_steeringTime - Time.Now) / scheduler.TickSeconds);
        SetSteeringAngle(Maths.Lerp(m_targetSteeringAngle, m_startSteeringAmount, left));
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        CloseLogFile();
    }

    private void Event_OnEnterRunning() => m_isActive = true;

    /// <summary>Once the player is through, nobody watches what the others are up to.</summary>
    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        if (sessionIndex == RaceScene.Session.PlayerIndex)
        {
            m_isActive = false;
            ShowTarget(Nowhere);
        }
    }

    /// <summary>Rivals drive as well as the race's tier asks for.</summary>
    private static AIBehaviourTree? ChooseTree(Character character, CharacterDefinition definition)
    {
        ImportAITree trees = ImportAITree.Instance!;
        if (character.HasModifier(CharacterBase.Modifier.SlipstreamMayhemLeader))
        {
            return trees.GetTreeForCharacterModifier(CharacterBase.Modifier.SlipstreamMayhemLeader);
        }
        Session session = RaceScene.Session;
        Tiers? tier = character.IsFriendly || session.RaceType == RaceType.FTUE ? null : session.HostTier;
        return character.IsDominant ? trees.GetTreeForLocalDominantCharacter(tier) : trees.GetTreeForCharacter(definition.CharacterProfile, tier);
    }

    private void SetTraits(Character character, Record driver, RaceData race)
    {
        bool leads = character.IsDominant;
        m_aiMemory.SetInputField(AIMemoryTypes.GoodAtDashPadsTrait, leads ? race.RivalGoodAtDashPadsTrait : driver.GoodAtDashPadsTrait);
        m_aiMemory.SetInputField(AIMemoryTypes.StandardEvasiveTrait, leads ? race.RivalStandardEvasiveTrait : driver.StandardEvasiveTrait);
        m_aiMemory.SetInputField(AIMemoryTypes.GoodAtEvasiveTrait, leads ? race.RivalGoodAtEvasiveTrait : driver.GoodAtEvasiveTrait);
        m_aiMemory.SetInputField(AIMemoryTypes.UseSlipstreamTrait, leads ? race.RivalUseSlipstreamTrait : driver.UseSlipstreamTrait);
        m_aiMemory.SetInputField(AIMemoryTypes.RandomSelection, driver.RandomSelection);
    }

    /// <summary>Before a decision: what the tree needs to know.</summary>
    private void TellTree()
    {
        m_aiMemory.SetInputField(AIMemoryTypes.Position, m_position);
        m_aiMemory.SetInputField(AIMemoryTypes.Rotation, m_rotation);
        m_aiMemory.SetInputField(AIMemoryTypes.Speed, Character.CurrentSpeed);
        m_aiMemory.SetInputField(AIMemoryTypes.MovementController, Character.TrackMovementController);
        m_aiMemory.SetInputField(AIMemoryTypes.ItemHeld, (int)Character.Params.GetPowerupType());
        m_aiMemory.SetInputField(AIMemoryTypes.MaxSteeringAmount, m_maxSteeringProportion * m_maxSteeringAmount);
        m_aiMemory.SetInputField(AIMemoryTypes.Steering, SteeringAngle);
    }

    /// <summary>After a decision: steers, and does what the tree asks for.</summary>
    private void FollowTree()
    {
        m_steeringTime = Time.Now + m_aiSchedulerRef.GetSafe()!.TickSeconds;
        m_startSteeringAmount = SteeringAngle;
        m_targetSteeringAngle = m_aiMemory.GetOutputField(AIMemoryTypes.Steering, 0f);
        Rubberbanding = m_aiMemory.GetPersistentField(AIMemoryTypes.SpeedModifier, 0f);
        if (m_aiMemory.GetPersistentField<FloatObject>(AIMemoryTypes.DesiredSpeed) is { } desired)
        {
            Rubberbanding = (desired.Value - Character.CurrentSpeed) / Math.Max(Character.CurrentSpeed, 1);
        }
        if (m_aiMemory.GetOutputField(AIMemoryTypes.ShouldFireItem, false))
        {
            m_aiMemory.SetOutputField(AIMemoryTypes.ShouldFireItem, false);
            WeaponManager.TriggerPowerup(Character);
        }
        if (m_aiMemory.GetPersistentField<Character>(AIMemoryTypes.GiftRecipient) is { } recipient)
        {
            m_aiMemory.ClearPersistentMemory(AIMemoryTypes.GiftRecipient);
            if (Character.Params.GetPowerupType() is var held and not 0)
            {
                recipient.GiftPowerup(held, Character.Params.GetPowerupSpawnCount(), Character.CharacterSessionIndex);
            }
        }
        if (m_isActive)
        {
            ShowBehaviour();
        }
    }
}
