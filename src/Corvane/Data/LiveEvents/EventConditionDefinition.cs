using Tarvo.Enums;
using Record = ClientDataApi.EventConditionDefinition;
using Version = Quillon.Texts.Version;

namespace Corvane.Data.LiveEvents;

/// <summary>What it takes to join an event, and what ends it.</summary>
public sealed class EventConditionDefinition(Record record)
{
    /// <summary>Which of the following counts.</summary>
    public EventEnrolmentRequirementTypes EnrolmentRequirementType => record.EnrolmentRequirementType;

    public Tiers EnrolmentRequirementTier => record.EnrolmentRequirementTier;

    public int EnrolmentRequirementLevel => record.EnrolmentRequirementLevel;

    public Characters EnrolmentRequirementCharacter => record.EnrolmentRequirementCharacter;

    public Version EnrolmentRequirementClientVersion { get; } = record.EnrolmentRequirementClientVersion is { Length: > 0 } version ? new(version) : default;

    /// <summary>What joining costs, or null.</summary>
    public ClientDataApi.StoreBundleCost? EnrolmentCost => record.EnrolmentCost;

    public EventEndRequirementTypes EndRequirementType => record.EndRequirementType;

    public FTUEPhase EndRequirementFTUEPhaseComplete => record.EndRequirementFTUEPhaseComplete;
}
