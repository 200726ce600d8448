using System.Globalization;
using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>Leads from the account of a player to what can be seen of that player, for lists of players such as boards and rooms.</summary>
public static class PlayerUtilities
{
    /// <summary>Shows a player's profile; one that the server has to be asked for comes later, or not at all when there is none.</summary>
    public static void ViewProfile(string playerId)
    {
        if (playerId == AccountManager.AccountId.ToString(CultureInfo.InvariantCulture))
        {
            ViewProfile(new PlayerProfileDialogParameters(PlayerStateManager.Instance!.LocalPlayerState));
        }
        else if (long.TryParse(playerId, CultureInfo.InvariantCulture, out long accountId))
        {
            PlayerDataManager.RequestProfile(accountId, result =>
            {
                if (result?.PlayerState is { } record)
                {
                    ViewProfile(new PlayerProfileDialogParameters(new PlayerState(record)));
                }
            });
        }
    }

    private static void ViewProfile(PlayerProfileDialogParameters parameters) => DialogSystem.Instance.ShowPage(DialogPageIdentifier.profile_details, parameters);
}
