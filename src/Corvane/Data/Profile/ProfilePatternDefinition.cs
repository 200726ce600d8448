using Record = ClientDataApi.ProfileItemDefinition;

namespace Corvane.Data.Profile;

public sealed class ProfilePatternDefinition(Record record) : ProfileItemDefinition<ProfilePatternDefinition>(record)
{
    /// <summary>The name of its sprite.</summary>
    public string Content => Record.Image?.Content ?? "";

    /// <summary>How many colours it takes, and whether its gradient is turned round.</summary>
    public bool IsDuotone => Record.IsDuotone;

    public bool IsTritone => Record.IsTritone;

    public bool InvertGradient => Record.InvertGradient;
}
