using Record = ClientDataApi.ProfileItemDefinition;

namespace Corvane.Data.Profile;

public sealed class ProfileColourDefinition(Record record) : ProfileItemDefinition<ProfileColourDefinition>(record)
{
    /// <summary>The name of its colour theme.</summary>
    public string ColourAsset => Record.ColourAsset ?? "";
}
