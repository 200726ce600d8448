using Corvane.Data.Racing;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>A racer that this device drives. The player's own one also aims, and keeps count of how it drove.</summary>
public sealed partial class CharacterLocal : Character
{
    private SeekerStrikeTarget? m_seekerStrikeTarget;
    private bool m_isSolo;
    private float m_slipstreamTotalTimer;
    private float m_slipstreamMayhemTotalTimer;
    private float m_driftBoostTimer;
    private float m_driftTimer;

    public override Character? TargetCharacter => m_seekerStrikeTarget.OrNull()?.CurrentTargetCharacter;

    /// <summary>A team's leader is drawn on while the other team's leads, so that the race stays open.</summary>
    protected override float TeamRubberbanding
    {
        get
        {
            if (!IsDominant || SessionPlayer!.FinishedRace || LeadRacer() is not { } lead || lead == this)
            {
                return 0;
            }
            RaceWorldInformation world = RaceScene.Road;
            float behind = world.GetCharacterDistanceFromEnd(CharacterSessionIndex) - world.GetCharacterDistanceFromEnd(lead.CharacterSessionIndex);
            return behind <= 0 ? 0 : CharacterDefaultParameters.Instance!.TeamRubberbanding.Evaluate(behind);
        }
    }

    public override void Initialise(CharactersManager.SynergyLevel synergyLevel, SynergyTeam synergyTeam, IReadOnlyList<Modifier> modifiers, RaceCollisionType collisionType)
    {
        base.Initialise(synergyLevel, synergyTeam, modifiers, collisionType);
        DataEncoder.Initialise(this);
        m_isSolo = RaceModeDefinition.Get(RaceScene.Session.RaceMode)?.CharactersPerTeam == 1;
        if (IsFriendlyDominant)
        {
            m_seekerStrikeTarget = SceneObject.AddComponent<SeekerStrikeTarget>();
            m_seekerStrikeTarget.Setup(this);
            m_powerupPreviewer = CharacterDefaultParameters.Instance!.InstantiatePendingPowerup(m_powerupPreviewSpawnLocation, GetComponent<CharacterEmitters>()!);
        }
    }

    public override void OnCharacterFinished()
    {
        base.OnCharacterFinished();
        if (IsFriendlyDominant)
        {
            RunData data = RaceScene.Session.CurrentRunData;
            SetStat("Distance", "Driven", RaceScene.Road.GetCharacterCurrentDistance(CharacterSessionIndex));
            SetStat("Slipstream", "TimeInSeconds", m_slipstreamTotalTimer);
            SetStat("SlipstreamMayhem", "TimeInSeconds", m_slipstreamMayhemTotalTimer);
            SetStat("DriftBoost", "TimeInSeconds", m_driftBoostTimer);
            SetStat("Drifting", "TimeInSeconds", m_driftTimer);

            void SetStat(string one, string two, float value) => data.SetRunStat((int)MathF.Round(value, MidpointRounding.ToEven), one, two);
        }
    }

    protected override void Update()
    {
        base.Update();
        float dt = Time.Delta;
        m_slipstreamTotalTimer += SlipstreamOwners.Count > 0 ? dt : 0;
        m_driftBoostTimer += Params.IsDriftBoosting ? dt : 0;
        m_driftTimer += Params.IsDrifting ? dt : 0;
        if (IsInMayhemSlipstream())
        {
            int seconds = (int)m_slipstreamMayhemTotalTimer;
            m_slipstreamMayhemTotalTimer += dt;
            if ((int)m_slipstreamMayhemTotalTimer > seconds && IsFriendlyDominant)
            {
                RaceScene.Session.CurrentRunData.IncreaseRunStat((int)m_slipstreamMayhemTotalTimer - seconds, "SlipstreamMayhem", "TimeInSeconds");
            }
        }
    }

    private bool IsInMayhemSlipstream()
    {
        for (int i = 0; i < SlipstreamOwners.Count; i++)
        {
            if (SlipstreamOwners[i].HasModifier(Modifier.SlipstreamMayhemLeader))
            {
                return true;
            }
        }
        return false;
    }

    protected override void OnDestroy()
    {
        DataEncoder.OnTeardown();
        base.OnDestroy();
    }

    private Character? LeadRacer()
    {
        RaceCharactersManager racers = RaceScene.Racers;
        return m_isSolo
            ? racers.GetCharacterFromSessionIndex(racers.GetLeadingSoloParticipant())
            : racers.GetDominantPlayerForTeam(SessionPlayer!.TeamID == Team.TeamA ? Team.TeamB : Team.TeamA);
    }
}
