using ClientDataApi;
using Tarvo.Enums;
using Record = ClientDataApi.GameplayModifierDefinition;

namespace Corvane.Data.Racing;

/// <summary>The values of a special rule of races. What the data leaves open is null.</summary>
public sealed class GameplayModifierDefinition(Record record) : DataDefinition<GameplayModifier, GameplayModifierDefinition>
{
    private readonly GameplayModifierProperties m_properties = record.Properties ?? new GameplayModifierProperties();

    public GameplayModifier GameplayModifier => record.GameplayModifier;

    /// <summary>How wide the leader's slipstream is.</summary>
    public float? SlipstreamWidth => m_properties.SlipstreamWidthIsSet ? m_properties.SlipstreamWidth : null;

    public float? SlipstreamLifetimeSec => m_properties.SlipstreamLifetimeSecIsSet ? m_properties.SlipstreamLifetimeSec : null;

    public float? SlipstreamSpeedBoostPercent => m_properties.SlipstreamSpeedBoostPercentIsSet ? m_properties.SlipstreamSpeedBoostPercent : null;

    /// <summary>The driver that leads the field.</summary>
    public Characters? Character => m_properties.CharacterIsSet ? m_properties.Character : null;

    public Glimlet Glimlet => m_properties.Glimlet;

    /// <summary>The level of the power-up; -1 for that of the racer's card.</summary>
    public int GlimletLevel => m_properties.GlimletLevelIsSet ? m_properties.GlimletLevel : -1;

    public float GlimletTriggerDelayMinSec => m_properties.GlimletTriggerDelayMinSec;

    public float? GlimletTriggerDelayMaxSec => m_properties.GlimletTriggerDelayMaxSecIsSet ? m_properties.GlimletTriggerDelayMaxSec : null;

    /// <summary>How long before a use of the power-up everybody is warned.</summary>
    public float GlimletWarningDelaySec => m_properties.GlimletWarningDelaySec;

    public int? TargetBuildUp => m_properties.TargetBuildUpIsSet ? m_properties.TargetBuildUp : null;

    public int? TargetBuildUpPercentage => m_properties.TargetBuildUpPercentageIsSet ? m_properties.TargetBuildUpPercentage : null;

    public bool CanBuildUpWithTeammates => m_properties.CanBuildUpWithTeammates;

    public bool CanBuildUpWhileGlimletActive => m_properties.CanBuildUpWhileGlimletActive;

    public bool CanTeammatesActivateGlimlet => m_properties.CanTeammatesActivateGlimlet;

    public bool CanScoreWithTeammates => m_properties.CanScoreWithTeammates;

    public bool CanTeammatesCollect => m_properties.CanTeammatesCollect;

    /// <summary>The template of what racers collect.</summary>
    public string Template => m_properties.Template ?? "";

    /// <summary>The content that races with it need, apart from what the game always has; empty for none.</summary>
    public string RequiredBundles => m_properties.RequiredBundles ?? "";

    /// <summary>What is collected while no live event says so.</summary>
    public string DefaultConfig => m_properties.DefaultConfig ?? "";

    /// <summary>The share at both ends of a stretch of road that stays free.</summary>
    public float SegmentEndsBuffer => m_properties.SegmentEndsBuffer;

    public float ObstacleBuffer => m_properties.ObstacleBuffer;

    public float PickUpBuffer => m_properties.PickUpBuffer;

    public float FinishLineBuffer => m_properties.FinishLineBuffer;

    public float JumpKnotBuffer => m_properties.JumpKnotBuffer;

    public float DropKnotBuffer => m_properties.DropKnotBuffer;

    /// <summary>Further tries for a place that is taken; below 0 for none.</summary>
    public int IterationLimit => m_properties.IterationLimit;

    public float IterationLength => m_properties.IterationLength;

    public float LaneSpawnStandardDeviation => m_properties.LaneSpawnStandardDeviation;
}
