using Corvane.App;
using Corvane.Platform;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Tests;

public sealed class DamagedContentTests
{
    /// <summary>Whatever a game cannot begin without is named, and how to mend it, in place of a stack trace.</summary>
    [Theory]
    [InlineData("project.xml")]
    [InlineData("zones.json")]
    [InlineData("Game Definitions/game_definitions.bytes")]
    [InlineData("Language Strings/EnglishUS.bytes")]
    [InlineData("Default Player State/default_player_state.bytes")]
    [InlineData("AssetBundles/desktop/inapp_catalogue")]
    [InlineData("scenes/s_common.xml")]
    [InlineData("scenes/s_menu_home_page.xml")]
    public void A_damaged_file_is_named_with_the_way_to_mend_it(string file)
    {
        using var damaged = new DamagedContent(file);
        using var host = new GameHost();
        string message = Assert.Throws<DamagedContentException>(() => Game.Load()).Message;
        Assert.Contains(Path.GetFileNameWithoutExtension(file), message);
        Assert.Contains("Install the game again", message);
    }

    /// <summary>"Race" leads to the one, home is made of the other. Without a word the player would press a button that does nothing, or look for one.</summary>
    [Theory]
    [InlineData("s_overlay_matchmaking")]
    [InlineData("s_subpage_home_screen")]
    public void Whoever_waits_for_a_damaged_page_reads_why_it_does_not_come(string page)
    {
        using var damaged = new DamagedContent($"scenes/{page}.xml");
        using var game = new InputRig(menus: true);
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.matchmaking, new MatchmakingPageParameters(RaceMode.Team2P));
        game.Frames(60);
        Assert.Contains(page, Assert.IsType<DialogGeneralInformationParameters>(DialogSystem.Instance.CurrentPage?.PageParameters).m_informationLabel);
    }

    /// <summary>Who reads that this course cannot be loaded tries all others in vain.</summary>
    [Theory]
    [InlineData("scenes/s_game.xml", "s_game")]
    [InlineData("tracks/dunmere.xml", "Choose another one")]
    public void Whoever_cannot_race_reads_whether_another_course_would_do(string file, string said)
    {
        using var damaged = new DamagedContent(file);
        using var game = new InputRig(menus: true);
        PracticeRace.Start("dunmere_track_Easy_exported");
        game.Frames(120);
        Assert.Contains(said, Assert.IsType<DialogGeneralInformationParameters>(DialogSystem.Instance.CurrentPage?.PageParameters).m_informationLabel);
    }

    /// <summary>Who tries again neither drives without seeing his place nor stays in a race that is over.</summary>
    [Theory]
    [InlineData("s_overlay_battle_roster")]
    [InlineData("s_overlay_race_HUD")]
    [InlineData("s_overlay_race_positions")]
    public void Each_race_of_which_a_page_is_damaged_leads_home_and_says_why(string page)
    {
        using var damaged = new DamagedContent($"scenes/{page}.xml");
        using var game = new InputRig(menus: true);
        for (int race = 0; race < 2; race++)
        {
            PracticeRace.Start("dunmere_track_Easy_exported");
            for (int frames = 0; frames < 2000 && DialogSystem.Instance.Empty; frames++)
            {
                game.Frames(1);
                if (SessionManager.CurrentSession is { IsRunning: true, CurrentRunData.LocalPlayerPositionData: null } session)
                {
                    session.PlayerFinished(session.PlayerIndex, session.StartTimeMilliseconds + 100_000);
                }
            }
            game.Frames(60);
            Assert.Contains(page, Assert.IsType<DialogGeneralInformationParameters>(DialogSystem.Instance.CurrentPage?.PageParameters).m_informationLabel);
            game.Press(KeyCode.Return);
            game.Frames(60);
            Assert.Equal((true, false), (DialogSystem.Instance.Empty, GameFlow.Instance!.RaceFlowInProgress));
        }
    }

    /// <summary>The page lies over the one that says the game is loading, which would come back and stay.</summary>
    [Fact]
    public void Nobody_goes_on_loading_when_the_question_for_consent_cannot_come()
    {
        using var damaged = new DamagedContent("scenes/s_menu_consent.xml");
        using OnlineGame game = OnlineGame.Start();
        AppFlow.Instance!.ReloadAppWithConsentPrompt();
        Assert.True(game.RunUntil(() => AppFlow.Instance.Failure is not null));
        Assert.Equal(("s_menu_consent", true), ((AppFlow.Instance.Failure as DamagedContentException)?.File, AppFlow.Instance.EndsUntold));
    }
}
