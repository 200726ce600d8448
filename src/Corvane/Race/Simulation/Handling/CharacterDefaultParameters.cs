using Corvane.Data;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Race.Track;
using Corvane.Ui.Kit;
using Tarvo.Enums;
using RaceData = ClientDataApi.RaceData;

namespace Corvane.Race.Simulation;

/// <summary>The tuning that all racers share: what speed does to steering, and how contacts are found.</summary>
public sealed class CharacterDefaultParameters : ComponentSingleton<CharacterDefaultParameters>
{
    private readonly AnimationCurve m_steeringInputFalloff = AnimationCurve.Linear(0, 0, 1, 1);
    private readonly AnimationCurve m_steeringAngle = AnimationCurve.Constant(1);
    private readonly AnimationCurve m_oversteeringAngle = AnimationCurve.Constant(1);
    private readonly AnimationCurve m_driftSteeringAngle = AnimationCurve.Constant(1);
    private readonly AnimationCurve m_driftOversteeringAngle = AnimationCurve.Constant(1);
    private readonly AnimationCurve m_steeringRate = AnimationCurve.Constant(1);
    private readonly AnimationCurve m_oversteeringRate = AnimationCurve.Constant(1);
    private readonly AnimationCurve m_oversteeringRateAI = AnimationCurve.Constant(1);
    private readonly AnimationCurve m_driftSteeringRate = AnimationCurve.Constant(1);
    private readonly AnimationCurve m_driftOversteeringRate = AnimationCurve.Constant(1);
    private readonly AnimationCurve m_teamRubberbanding = AnimationCurve.Linear(0, 0, 250, 0.03f);
    private readonly Vector3 m_gravity = new(0, -10, 0);
    private readonly float m_steeringDriftBeginAngleFromMax = 15;
    private readonly float m_SSOADistance = 3;
    private readonly float m_SSOADistanceSqrTolerance = 0.01f;
    private readonly float m_SSOATranslationSpeed = 10;
    private readonly float m_SSOARotationSpeed = 1;
    private readonly float m_SSOARotationDetachMin = 30;
    private readonly ViewTeamPlayerIndicator? m_teamPlayerUITemplate;
    private readonly ViewTarget? m_targetAttackTemplate;
    private readonly Glow? m_teamHighlightTemplate;
    private readonly ViewTargetIndicator? m_driverTargetTemplate;
    private readonly SlipstreamTrailProvider? m_defaultSlipstreamProviderTemplate;
    private readonly SlipstreamTrailProvider? m_mayhemSlipstreamProviderTemplate;
    private readonly PowerupPreviewer? m_powerupPreviewerTemplate;

    /// <summary>The layers of what stands or lies on the road.</summary>
    public int TrackObjectColliderLayers { get; private set; }

    /// <summary>The layers of what moves along it.</summary>
    public int DynamicObjectColliderLayers { get; private set; }

    public float ColliderSphereRadius { get; } = 1;

    /// <summary>Degrees a second below which a drift ends.</summary>
    public float SteeringDriftEndAngleThreshold { get; } = 10;

    public float SteeringDriftBeginAngleThreshold => SteeringMaxAngle - m_steeringDriftBeginAngleFromMax;

    public float GroundIntersectionTolerance { get; } = 1;

    /// <summary>Metres that racers at the same place are shown apart; the other values say how soon they are.</summary>
    public float SSOADistance => m_SSOADistance;

    public float SSOADistanceSqr => m_SSOADistance * m_SSOADistance;

    public float SSOADistanceSqrTolerance => m_SSOADistanceSqrTolerance;

    public float SSOATranslationSpeed => m_SSOATranslationSpeed;

    public float SSOARotationSpeed => m_SSOARotationSpeed;

    public float SSOARotationDetachMin => m_SSOARotationDetachMin;

    /// <summary>After a scrape along the edge the camera is calm again after so many seconds.</summary>
    public float CameraSmoothEdgeTimeMax { get; } = 2;

    /// <summary>How much faster a team's leader goes, by how many metres it is behind the other one.</summary>
    public AnimationCurve TeamRubberbanding => m_teamRubberbanding;

    public float SteeringMaxAngle { get; private set; }

    public float OversteeringMaxAngle { get; private set; }

    public float DriftSteeringMaxAngle { get; private set; }

    public float DriftOversteeringMaxAngle { get; private set; }

    /// <summary>Into how many steps the charging of a drift boost is divided.</summary>
    public int DriftBoostChargeIntervals { get; private set; }

    public float GetSteeringInputFalloff(float input) => MathF.CopySign(m_steeringInputFalloff.Evaluate(Math.Abs(input)), input);

    public float GetSteeringAngle(float speed, float turnAngle) => SteeringMaxAngle * turnAngle * m_steeringAngle.Evaluate(speed);

    public float GetOversteeringAngle(float speed, float turnAngle) => OversteeringMaxAngle * turnAngle * m_oversteeringAngle.Evaluate(speed);

    public float GetDriftSteeringAngle(float speed, float turnAngle) => DriftSteeringMaxAngle * turnAngle * m_driftSteeringAngle.Evaluate(speed);

    public float GetDriftOversteeringAngle(float speed, float turnAngle) => DriftOversteeringMaxAngle * turnAngle * m_driftOversteeringAngle.Evaluate(speed);

    /// <summary>How fast the steering follows the driver at a speed, in degrees a second.</summary>
    public float GetSteeringRate(float speed, float turnRate) => m_steeringRate.Evaluate(speed) * turnRate;

    public float GetOversteeringRate(float speed, float turnRate) => m_oversteeringRate.Evaluate(speed) * turnRate;

    /// <summary>The same for everyone but the player.</summary>
    public float GetOversteeringRateForAI(float speed, float turnRate) => m_oversteeringRateAI.Evaluate(speed) * turnRate;

    public float GetDriftSteeringRate(float speed, float turnRate) => m_driftSteeringRate.Evaluate(speed) * turnRate;

    public float GetDriftOversteeringRate(float speed, float turnRate) => m_driftOversteeringRate.Evaluate(speed) * turnRate;

    /// <summary>Makes a slipstream behind a racer, as an event mode wants it; null for modes that have none.</summary>
    public SlipstreamTrailProvider? InstantiateSlipstreamProvider(Transform parent, CharacterBase.Modifier modifier)
    {
        SlipstreamTrailProvider? template = modifier switch
        {
            CharacterBase.Modifier.None => m_defaultSlipstreamProviderTemplate,
            CharacterBase.Modifier.SlipstreamMayhemLeader => m_mayhemSlipstreamProviderTemplate,
            _ => null,
        };
        return template == null ? null : Instantiate(template, parent);
    }

    /// <summary>Makes what tells a racer's team: light on the road, and the card above. Without teams the race display names the racers.</summary>
    public (Glow? Highlight, ViewTeamPlayerIndicator? Indicator) InstantiateTeamHighlights(Character character)
    {
        Glow? highlight = m_teamHighlightTemplate == null ? null : Instantiate(m_teamHighlightTemplate, character.Transform);
        if (highlight != null)
        {
            highlight.Colour = TeamColours.Of(character.SessionPlayer!.TeamID);
        }
        ViewTeamPlayerIndicator? indicator = m_teamPlayerUITemplate == null || RaceScene.Session.RaceMode == RaceMode.Solo4P ? null : Instantiate(m_teamPlayerUITemplate, character.Transform);
        indicator.OrNull()?.Setup(new ViewTeamPlayerIndicatorParameters { Character = character });
        return (highlight, indicator);
    }

    /// <summary>Makes the marker of whom the player aims at; it shows nothing yet.</summary>
    public ViewTarget? InstantiateTargetAttack()
    {
        ViewTarget? marker = m_targetAttackTemplate == null ? null : Instantiate(m_targetAttackTemplate, Transform);
        marker.OrNull()?.Setup(null);
        return marker;
    }

    /// <summary>Makes the marker of what a computer driver heads for.</summary>
    public ViewTargetIndicator? InstantiateDriverTarget(Character character)
    {
        ViewTargetIndicator? marker = m_driverTargetTemplate == null ? null : Instantiate(m_driverTargetTemplate, Transform);
        marker.OrNull()?.Setup(new ViewTargetIndicatorParameters { TargetIndicator = DriverPortraits.GetFace(character.CharacterID) });
        return marker;
    }

    /// <summary>Makes what shows the power-up that the player holds, at a place of its racer.</summary>
    public PowerupPreviewer? InstantiatePendingPowerup(CharacterEmitters.Location location, CharacterEmitters emitters)
    {
        PowerupPreviewer? template = TracksLoader.Instance!.CurrentTrackDefinition is { PowerupPreviewerName: { Length: > 0 } own }
            ? Engine.Resources.Load<SceneObject>(own).OrNull()?.GetComponent<PowerupPreviewer>() : null;
        template = template.OrNull() ?? m_powerupPreviewerTemplate;
        PowerupPreviewer? previewer = template == null ? null : Instantiate(template, emitters.Transform);
        if (previewer != null)
        {
            emitters.Attach(location, previewer.Transform);
        }
        return previewer;
    }

    protected override void Awake()
    {
        base.Awake();
        Physics.Gravity = m_gravity;
        RaceData race = GameDefinitionsLoader.RaceSettings.Settings;
        (SteeringMaxAngle, OversteeringMaxAngle) = (race.SteeringAngleMax, race.OversteeringAngleMax);
        (DriftSteeringMaxAngle, DriftOversteeringMaxAngle) = (race.DriftSteeringAngleMax, race.DriftOversteeringAngleMax);
        DriftBoostChargeIntervals = race.DriftBoostChargeIntervals;
        TrackObjectColliderLayers = Layers.Mask("Powerup", "Placeables", "WeaponStatic");
        DynamicObjectColliderLayers = Layers.Mask("WeaponDynamic");
    }
}
