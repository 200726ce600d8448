using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Server.Faults;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The way from the race button into a race against others, and the ways out of the search.</summary>
public sealed class MatchmakingTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    private static bool IsOpen => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking);

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Where_nobody_else_waits_computer_drivers_fill_the_grid()
    {
        Search();
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(5));

        Assert.True(m_game.RunUntil(() => GameFlow.Instance!.RaceLoadingInProgress), string.Join('\n', m_game.Written));
        Assert.Equal(6, SessionManager.CurrentSession!.Players.Count);
        Assert.True(m_game.RunUntil(() => !IsOpen));
        Assert.False(MatchMakingManager.AwaitingMatch);
    }

    /// <summary>With a page that still fades in it, the atlas would grow again at once and stay so for the whole race.</summary>
    [Fact]
    public void The_room_for_pictures_shrinks_only_when_the_search_is_no_longer_seen()
    {
        Atlas.Sprites.Widen();
        int wide = Atlas.Sprites.Height;
        Search();
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(5));

        Assert.True(m_game.RunUntil(() => Atlas.Sprites.Height < wide), string.Join('\n', m_game.Written));
        Assert.False(Scenes.FindComponent<MatchmakingPage>() is { IsActiveAndEnabled: true });
    }

    [Fact]
    public void A_box_on_the_road_gives_the_player_a_power_up_to_use()
    {
        Search();
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(5));
        Assert.True(m_game.RunUntil(() => GameFlow.Instance!.RaceInProgress), string.Join('\n', m_game.Written));

        // nobody reaches a box earlier, and the server takes no wishes before its own start
        Assert.True(m_game.RunUntil(() => SessionManager.CurrentSession is { IsRunning: true } race && race.FixedServerTimeMilliseconds > race.StartTimeMilliseconds + 2000));
        Character player = RaceCharactersManager.Instance!.Player!;
        Assert.True(player.CollectPowerup(out _));
        Assert.True(m_game.RunUntil(() => player.PowerupReadyToDeploy), string.Join('\n', m_game.Written));
    }

    [Theory]
    [InlineData("")]
    [InlineData("/RaceStart")]
    [InlineData("/RaceCancel")]
    public void The_player_can_leave_even_if_the_server_is_silent(string silentPath)
    {
        if (silentPath != "")
        {
            m_game.Server.Faults.Add(silentPath, Fault.Silent);
        }
        Search();
        Matchmaker search = Scenes.FindComponent<Matchmaker>()!;
        search.Action_CancelMatchmaking();
        search.Action_CancelMatchmaking();
        Assert.True(m_game.RunUntil(() => !IsOpen && !MatchMakingManager.AwaitingMatch));
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage!.GetComponent<CanvasGroup>()!.Interactable));
        Assert.Null(SessionManager.CurrentSession);
    }

    /// <summary>The game begins anew, and the player can search again.</summary>
    [Fact]
    public void Whoever_was_sent_to_a_race_that_never_begins_is_told_and_gets_out()
    {
        Search();
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(5));
        Assert.True(m_game.RunUntil(() => SessionManager.CurrentSession?.Connection.State == ConnectionBase.ConnectionStateType.Connected), string.Join('\n', m_game.Written));

        SessionManager.CurrentSession!.Connection.Leave("the race never begins");
        Assert.True(m_game.RunUntil(() => OverlaySystem.Instance.Interruption.OrNull() is { IsShowing: true }), string.Join('\n', m_game.Written));
        m_game.Frames(60);
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => AppFlow.Instance!.IsGameReady && MenuSystem.Instance.CurrentPage.OrNull() is { IsUsable: true }), string.Join('\n', m_game.Written));
        Search();
    }

    private void Search()
    {
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.matchmaking, new MatchmakingPageParameters(RaceMode.Team2P));
        Assert.True(m_game.RunUntil(() => MatchMakingManager.AwaitingMatch));
    }
}
