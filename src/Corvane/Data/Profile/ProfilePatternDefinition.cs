using Record = ClientDataApi.ProfileItemDefinition;

namespace Corvane.Data.Profile;

public sealed class ProfilePatternDefinition(Record record) : ProfileItemDefinition<ProfilePatternDefinition>(record)
{
    /// <summary>The name of its sprite.</summary>
    public string Content => Record.Image?.Content ?? "";

    /// <summary>The name of the sprite that shows where it has further tones; empty for one tone.</summary>
    public string Tones => Record.Image?.Background is { Length: > 0 } own ? own : IsTritone ? "banner_tones_three" : IsDuotone ? "banner_tones_two" : "";

    /// <summary>How many tones it has, and whether its colours change places.</summary>
    public bool IsDuotone => Record.IsDuotone;

    public bool IsTritone => Record.IsTritone;

    public bool InvertGradient => Record.InvertGradient;
}
