using Tarvo.Enums;

namespace Corvane.Data.Progress;

/// <summary>From which level of the player on a part of the game is open.</summary>
public sealed class FeatureRestrictionDefinition(ClientDataApi.FeatureRestrictionDefinition record) : DataDefinition<FeatureRestriction, FeatureRestrictionDefinition>
{
    public FeatureRestriction FeatureRestriction => record.FeatureRestriction;

    public int MinPlayerLevel => record.MinPlayerLevel;
}
