using Record = ClientDataApi.ProfileItemDefinition;

namespace Corvane.Data.Profile;

/// <summary>A badge, which is earned in tiers.</summary>
public sealed class ProfileBadgeDefinition(Record record) : ProfileItemDefinition<ProfileBadgeDefinition>(record)
{
    /// <summary>The name of its sprite.</summary>
    public string Content => Record.Image?.Content ?? "";
}
