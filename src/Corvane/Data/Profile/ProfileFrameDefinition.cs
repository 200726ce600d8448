using Record = ClientDataApi.ProfileItemDefinition;

namespace Corvane.Data.Profile;

public sealed class ProfileFrameDefinition(Record record) : ProfileItemDefinition<ProfileFrameDefinition>(record)
{
    /// <summary>The name of its sprite.</summary>
    public string Content => Record.Image?.Content ?? "";
}
