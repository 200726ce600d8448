using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>A practice race of a player whose driver has a fast front, a higher card and the last rank but one.</summary>
public sealed class PlayerStateRaceTests : IDisposable
{
    private const int TopRank = 10;

    private readonly RaceRunner m_race = new();

    public void Dispose() => m_race.Dispose();

    [Fact]
    public void The_player_races_with_the_team_and_the_parts_that_it_owns()
    {
        float plain = Start(_ => { });
        float fast = Start(driver =>
        {
            driver.CarParts![0]!.Value = CarPart.ZephroFrontSpd;
            driver.Stashes![0]!.Level = 3;
        });
        Assert.Equal(plain + 0.2f, fast, 3);
        Assert.Equal(3, RaceRunner.Racers.Player!.SessionPlayer!.UpgradeLevels.Speed);
        Assert.Equal(
            [Characters.Zephro, Characters.Flimmo, Characters.Pimblet, Characters.Zarnox, Characters.Drelk, Characters.Ferrodyne],
            RaceRunner.Session.Players.Select(player => player.CharacterId));
        Assert.Equal(CarPart.ZarnoxRearPwr, RaceRunner.Session.Players[3].CarParts.Parts[CarPartType.Rear]);
    }

    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(TopRank, 0, false)]
    public void Experience_leads_to_the_next_rank_but_not_beyond_the_last(int rank, int expected, bool ranksUp)
    {
        Start(driver => driver.Rank = new StateServerApi.CharacterRank { Level = rank, Xp = 1_000_000 });
        RunData run = RaceRunner.Session.CurrentRunData;
        run.AddNetworkPlayerFinishDataAndSort(RaceRunner.Session.LocalPlayer, 1000, didFinish: true, isLocalPlayer: true);
        Assert.Equal((expected, ranksUp), (run.LocalPlayerPositionData!.XPDelta, run.LocalPlayerPositionData.CharacterRankUp));
    }

    /// <summary>Loads a race with what a new player owns, after a change to its first driver; gives that one's speed.</summary>
    private float Start(Action<PlayerCharacter> change)
    {
        if (GameFlow.Instance!.RaceFlowInProgress)
        {
            GameFlow.Instance.LeaveRace();
            Assert.True(m_race.RunUntil(() => !GameFlow.Instance.RaceFlowInProgress, 20));
        }
        StateServerApi.PlayerState state = ShippedData.Login(nameof(Languages.EnglishUS)).State!;
        state.CharacterLoadouts![0]!.CharacterSlots = [new() { Type = CharacterSlot.Slot1, Character = Characters.Zephro }, new() { Type = CharacterSlot.Slot2, Character = Characters.Flimmo }, new() { Type = CharacterSlot.Slot3, Character = Characters.Pimblet }];
        change(state.Characters!.First(driver => driver!.Type == Characters.Zephro)!);
        PlayerStateManager.Instance!.RefreshFromAccountState(state);
        PracticeRace.Start("dunmere_track_Easy_exported");
        Assert.True(m_race.RunUntil(() => RaceRunner.Session is { GameState: Session.GameStateType.Starting }, 20));
        return RaceRunner.Racers.Player!.Params.TrackMaxSpeed;
    }
}
