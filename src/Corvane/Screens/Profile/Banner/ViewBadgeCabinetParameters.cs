using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>The badges of one cabinet, and how far the player has come with each.</summary>
public sealed class ViewBadgeCabinetParameters(IReadOnlyList<(ProfileItem Badge, ProfileBadgeTier Tier)> badges) : ViewParameters
{
    public IReadOnlyList<(ProfileItem Badge, ProfileBadgeTier Tier)> Badges => badges;
}
