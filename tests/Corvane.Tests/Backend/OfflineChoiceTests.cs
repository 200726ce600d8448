using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Meta.Profile;
using Corvane.Meta.Roster;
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
}
