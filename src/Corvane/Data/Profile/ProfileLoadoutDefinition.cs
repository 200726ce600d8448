using Tarvo.Enums;

namespace Corvane.Data.Profile;

/// <summary>A banner that the game has dressed.</summary>
public sealed class ProfileLoadoutDefinition(ClientDataApi.ProfileLoadoutDefinition record) : DataDefinition<ProfileLoadout, ProfileLoadoutDefinition>
{
    public ProfileLoadout ProfileLoadout => record.ProfileLoadout;

    /// <summary>One for each place; 0 for an empty one.</summary>
    public IReadOnlyList<ProfileItem> Badges => record.Badges ?? [];

    /// <summary>In the same places.</summary>
    public IReadOnlyList<ProfileBadgeTier> BadgeTiers => record.BadgeTiers ?? [];

    public ProfileItem Title => record.Title;

    public ProfileItem Frame => record.Frame;

    public ProfileItem FrameColour => record.FrameColour;

    public ProfileItem Pattern => record.Pattern;

    public ProfileItem PatternColour => record.PatternColour;
}
