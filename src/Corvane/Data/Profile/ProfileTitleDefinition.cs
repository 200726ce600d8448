using Tarvo.Enums;
using Record = ClientDataApi.ProfileItemDefinition;

namespace Corvane.Data.Profile;

/// <summary>A title below the player's name: the text is all there is to it.</summary>
public sealed class ProfileTitleDefinition(Record record) : ProfileItemDefinition<ProfileTitleDefinition>(record)
{
    public Strings Content => Record.Label?.Content ?? 0;

    public override Strings Name => Content;
}
