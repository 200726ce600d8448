using System.Globalization;
using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Meta.Profile;
using Corvane.Platform;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

public sealed partial class SessionPlayer
{
    /// <summary>Begins the names of computer drivers where everybody races alone.</summary>
    private const string AIName = "CPU";

    /// <summary>By which the platform knows the player; empty for one without an account there.</summary>
    private string m_platformId = "";

    /// <summary>For races whose players go by their accounts with the platform: gives a player the name of one. That of somebody else has to be looked up, and comes later.</summary>
    public string SetNameFromGameCenter(string playerName, bool isLocalPlayer)
    {
        m_platformId = playerName;
        if (isLocalPlayer)
        {
            return Name = GlobalSettingsManager.Names.Clean(QXDeviceAccount.AccountNickname) ?? StringTable.GetString(Strings.LABEL_GENERIC_NAME_YOU);
        }
        Name = StringTable.GetString(Strings.LABEL_TEAM_RIVAL);
        QXDeviceAccount.GetUsersFromIDs([playerName], UpdateNameFromID);
        return Name;
    }

    /// <summary>Takes the player's name from accounts that were looked up, if it is among them.</summary>
    public void UpdateNameFromID(IEnumerable<GameCenterLocalPlayer> profiles) => UpdateNameFromIDKVP(profiles.Select(profile => KeyValuePair.Create(profile.GamePlayerID, profile.DisplayName)));

    /// <summary>The same from pairs of account and name.</summary>
    public void UpdateNameFromIDKVP(IEnumerable<KeyValuePair<string, string>> names) =>
        Name = names.Where(pair => pair.Key == m_platformId).Select(pair => GlobalSettingsManager.Names.Clean(pair.Value)).LastOrDefault() ?? Name;

    /// <summary>Leaders bear their players' names, or made-up ones; who only helps bears its driver's.</summary>
    private string NameOf(Session session, PlayerInformation info, int aiIndex)
    {
        if (Role is not (CharacterRoles.FriendlyDominant or CharacterRoles.OpponentDominant or CharacterRoles.OpponentAIDominant))
        {
            return CharacterDefinition.Get(CharacterId)?.Name ?? "";
        }
        string? name = GlobalSettingsManager.Names.Clean(info.Name);
        if (IsFriendlyDominant && name is null)
        {
            return StringTable.GetString(Strings.LABEL_GENERIC_NAME_YOU);
        }
        if (session.RaceMode != SessionManager.DefaultRaceMode)
        {
            return name ?? string.Create(CultureInfo.InvariantCulture, $"{AIName}{aiIndex}");
        }
        if (Role == CharacterRoles.OpponentAIDominant)
        {
            return new NameGenerator((int)DateTime.UtcNow.Ticks).GetGeneratedName();
        }
        return name ?? StringTable.GetString(Strings.LABEL_TEAM_RIVAL);
    }
}
