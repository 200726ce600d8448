using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>A badge in one of its tiers.</summary>
public sealed class ViewProfileBadgeDefinitionParameters(ProfileItem badge, ProfileBadgeTier tier) : ViewParameters
{
    public ProfileItem Badge => badge;

    public ProfileBadgeTier Tier => tier;
}
