using Tarvo.Enums;

namespace Corvane.Data.Profile;

/// <summary>How far a player has come with a badge, and what lies behind it then.</summary>
public sealed class ProfileBadgeTierDefinition(ClientDataApi.ProfileBadgeTierDefinition record) : DataDefinition<ProfileBadgeTier, ProfileBadgeTierDefinition>
{
    public ProfileBadgeTier ProfileBadgeTier => record.ProfileBadgeTier;

    /// <summary>The level of the badge that earns the tier.</summary>
    public int Level => record.Level;

    public Strings Name => record.Label?.Name ?? 0;

    /// <summary>The name of the backing's sprite.</summary>
    public string Background => record.Image?.Background ?? "";

    public Colour IconColour => record.IconColour.ToColour();

    public bool Reflective => record.Reflective;
}
