using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Meta.Profile;
using Corvane.Meta.Roster;
using Corvane.Screens.Flow;
using Server.Faults;
using Tarvo.Enums;

namespace Corvane.Tests;

public sealed class OfflineChoiceTests
{
    [Theory]
    [InlineData("UTC")]
    [InlineData("Pacific/Kiritimati")]
    [InlineData("Pacific/Pago_Pago")]
    public void What_was_chosen_without_the_server_is_kept_and_counts_at_the_next_login(string timeZone)
    {
        string? before = Environment.GetEnvironmentVariable("TZ");
        Environment.SetEnvironmentVariable("TZ", timeZone);
        TimeZoneInfo.ClearCachedData();
        try
        {
            using OnlineGame game = OnlineGame.LogIn();
            game.Restart();
            Characters old = CharactersManager.Instance!.GetCurrentCharacter(), chosen = old == Characters.Kestra ? Characters.Zephro : Characters.Kestra;
            CharactersManager.Instance.SwitchCharacterCache(CharactersManager.PlayerLoadout, old, chosen);
            CharactersManager.Instance.UpdateCharacterLoadouts();
            PlayerProfileManager.SetSelectedProfileItems(new ProfileLoadoutState(OnlineGame.Player.ProfileLoadout.ToRecord()) { PatternColour = ProfileItem.RedColour });
            Assert.True(game.RunUntil(() => !RESTQueue.CallInProgress));

            game.Restart();
            Assert.Equal((chosen, ProfileItem.RedColour), (OnlineGame.Player.SelectedCharacter, OnlineGame.Player.ProfileLoadout.PatternColour));
            Assert.True(game.Connect());
            Assert.True(game.RunUntil(() => !RESTQueue.CallInProgress));
            Assert.Equal((chosen, ProfileItem.RedColour), (OnlineGame.Player.SelectedCharacter, OnlineGame.Player.ProfileLoadout.PatternColour));
        }
        finally
        {
            Environment.SetEnvironmentVariable("TZ", before);
            TimeZoneInfo.ClearCachedData();
        }
    }

    /// <summary>Nobody has to wait for the server before closing the game, and pages that open again show what was chosen.</summary>
    [Fact]
    public void What_is_chosen_while_the_server_is_lost_counts_at_once_and_outlives_the_game()
    {
        using OnlineGame game = OnlineGame.LogIn();
        Characters old = CharactersManager.Instance!.GetCurrentCharacter(), chosen = old == Characters.Kestra ? Characters.Zephro : Characters.Kestra;
        game.Server.Faults.Add(Fault.Refused);
        PlayerStateManager.Instance!.DoGetNewUpdates();                     // finds that the server is lost, while the next one waits
        PlayerProfileManager.SetSelectedProfileItems(new ProfileLoadoutState(OnlineGame.Player.ProfileLoadout.ToRecord()) { PatternColour = ProfileItem.RedColour });
        Assert.True(game.RunUntil(() => AccountManager.Instance is { IsPlaying: false } && !RESTQueue.CallInProgress));
        Assert.Equal(ProfileItem.RedColour, OnlineGame.Player.ProfileLoadout.PatternColour);
        CharactersManager.Instance.SwitchCharacterCache(CharactersManager.PlayerLoadout, old, chosen);
        CharactersManager.Instance.UpdateCharacterLoadouts();
        Assert.Equal(chosen, OnlineGame.Player.SelectedCharacter);

        game.Restart();
        game.Server.Faults.Clear();
        Assert.True(game.Connect());
        Assert.True(game.RunUntil(() => !OfflineChoices.AreBeingTold && !RESTQueue.CallInProgress));
        StateServerApi.PlayerState kept = game.Server.Accounts.All.Single().State;
        Assert.Equal((chosen, ProfileItem.RedColour), (kept.CharacterLoadouts![0]!.CharacterSlots![0]!.Character, kept.ProfileLoadout!.Pattern!.Colour));
    }

    /// <summary>Home opens with what this device keeps, and the login follows.</summary>
    [Fact]
    public void A_team_from_another_machine_is_taken_over_beside_power_ups_that_were_chosen_here_without_the_server()
    {
        using OnlineGame game = OnlineGame.LogIn();
        game.Restart();
        Glimlet[] set = GlimletManager.Instance!.GetGlimletsInActiveLoadout();
        GlimletManager.Instance.UpdateGlimletCache(GlimletManager.PlayerLoadout, 0, set[1]);
        GlimletManager.Instance.UpdateGlimletCache(GlimletManager.PlayerLoadout, 1, set[0]);
        GlimletManager.Instance.UpdateGlimletLoadouts();
        Assert.True(game.RunUntil(() => !RESTQueue.CallInProgress));
        StateServerApi.SlotsCharacter?[] team = game.Server.Accounts.All.Single().State.CharacterLoadouts![0]!.CharacterSlots!;
        (Characters here, Characters there) = (team[0]!.Character, team[1]!.Character);
        (team[0]!.Character, team[1]!.Character) = (there, here);

        game.Restart();
        game.Server.Faults.Add(Fault.Refused);
        AppFlow.Instance!.ReloadAppWithConsentPrompt();
        Assert.True(game.RunUntil(() => AppFlow.Instance.IsGameReady && !AppFlow.Offline));
        Assert.Equal(here, Leader());
        game.Server.Faults.Clear();
        Assert.True(game.RunUntil(() => AccountManager.Instance!.Status == AccountManager.AccountManagerStatus.LoggedIn && !OfflineChoices.AreBeingTold));
        Assert.Equal((there, set[1]), (Leader(), GlimletManager.Instance.GetGlimletsInActiveLoadout()[0]));

        static Characters Leader() => CharactersManager.Instance!.GetActiveCachedCharacterSlots()[0].Character;
    }
}
