using Corvane.Data.Looks;
using Record = ClientDataApi.ProfileItemDefinition;

namespace Corvane.Data.Profile;

public sealed class ProfileColourDefinition(Record record) : ProfileItemDefinition<ProfileColourDefinition>(record)
{
    /// <summary>The name of its colour theme.</summary>
    public string ColourAsset => Record.ColourAsset ?? "";

    /// <summary>What a part of the banner is painted in; white for no colour.</summary>
    public static Colour ColourOf(Tarvo.Enums.ProfileItem colour) => Get(colour)?.ColourAsset.Asset<ThemeAsset>().OrNull()?.MainColour ?? Colour.White;
}
