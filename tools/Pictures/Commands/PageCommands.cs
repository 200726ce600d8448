using Corvane.App;
using Corvane.Backend.Player;
using Corvane.Input.Settings;
using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Engine;
using Quillon;
using Tarvo.Enums;

namespace Pictures.Commands;

/// <summary>Opens pages and changes what the player can set.</summary>
internal static class PageCommands
{
    public static readonly Command[] All =
    [
        new("menu", "opens the menus", static (_, _) => AppFlow.Instance!.OpenMenus()),
        new("page=NAME", "opens the menus on a page, such as settings", static (_, value) =>
        {
            AppFlow.Instance!.OpenMenus();
            MenuSystem.Instance.MoveToPage(Command.Named<MenuPageIdentifier>(value), Examples.For(value));
        }),
        new("dialog=NAME", "opens a dialog, such as control_remapping", static (_, value) => DialogSystem.Instance.ShowPage(Command.Named<DialogPageIdentifier>(value), Examples.For(value))),
        new("overlay=NAME", "shows an overlay, such as matchmaking", static (_, value) => OverlaySystem.Instance.ShowPage(Command.Named<OverlayPageIdentifier>(value), Examples.For(value))),
        new("toasts", "has the menus show one toast of each kind", static (_, _) => Examples.ShowToasts()),
        new("won", "gives the player boxes, coins and trophies; comes before page and dialog", static (_, _) =>
        {
            OnlineStart.Tell(Examples.Equip());
            LocalPlayerState player = PlayerStateManager.Instance!.LocalPlayerState;
            var race = new LastRace(new RunData(), Characters.Zephro, player) { Type = RaceType.Online, IsOnServer = true };
            SessionManager.Instance!.RememberRace(race);
            race.Complete(player, trophies: 30, RunData.FirstPlace, box: 0);
        }),
        new("room=MODE", "opens a room for races with friends, such as Team2P; needs online", static (_, value) => ProcessManager.GetSystem<PrivateRaceManager>()!.CreateLobby(
            Command.Named<RaceMode>(value), static (_, _) => MenuSystem.Instance.MoveToPage(MenuPageIdentifier.lobby_setup, new LobbyFlowParameters()))),
        new("friends=COUNT", "lets so many friends come into the room", static (_, value) => OnlineStart.Invite(int.Parse(value, System.Globalization.CultureInfo.InvariantCulture))),
        new("scene=NAME", "loads a scene beside the others, such as s_kit", static (_, value) => Scenes.Load(value, LoadMode.Additive)),
        new("reload", "the game begins anew, as after a change of language", static (_, _) => AppFlow.Instance!.ReloadApp()),
        new("language=German", "speaks another language", static (_, value) => Language.OverrideLanguage(Command.Named<Languages>(value))),
        new("quality=SETTING", "draws with less work, such as Low", static (_, value) => SupportedFeatures.UpdateUserQualitySetting(Command.Named<SupportedFeatures.UserDefinedQualitySetting>(value))),
        new("scheme=NAME", "steers in another way, such as Stick", static (_, value) => SettingsManager.Instance!.SteeringScheme = Command.Named<SteeringScheme>(value)),
    ];
}
