using System.Text.Json;
using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Server.Accounts;
using Server.Faults;
using StateServerApi;
using Tarvo.Enums;
using Record = StateServerApi.PlayerState;
using Resources = Tarvo.Enums.Resources;

namespace Corvane.Tests;

public sealed class SameStateTests
{
    private readonly Random m_random = new(7);

    /// <summary>Changes of everything that a player has, as rules of the server make them.</summary>
    private Action<Record>[] Changes =>
    [
        state => state.Resource(Any<Resources>()).Amount += m_random.Next(-20, 100),
        state => state.Resource(Resources.XP).Amount = m_random.Next(0, 500),
        state => state.Counter(Any<Counters>()).Value += m_random.Next(0, 3),
        state => state.Flag(Any<Flags>()).Value = m_random.Next(2) == 0,
        state => state.TimeStamp(Any<TimeStamps>()).Value = AnyTime(),
        state => state.Tier = Any<Tiers>(),
        state => state.ExperimentGroupId = $"group {m_random.Next(3)}",
        state => state.ClientNotifications = [.. Several(() => new PlayerClientNotification { ClientNotificationCategory = Any<ClientNotificationCategory>(), Payload = m_random.Next() })],
        state =>
        {
            Chest chest = state.Chest(Any<ChestOrigin>());
            (chest.Status, chest.ChestType, chest.UnlockTime, chest.UnlockedCount, chest.Multiplier) = (Any<ChestStatus>(), Any<ChestType>(), AnyTime(), m_random.Next(0, 3), m_random.Next(1, 3));
        },
        state =>
        {
            StateServerApi.QuestState quest = state.Quest(Any<QuestSlot>());
            (quest.Quest, quest.Status, quest.Progress, quest.Expiry, quest.SpecialResetIndex) = (Any<Quests>(), Any<QuestStatus>(), m_random.Next(0, 9), m_random.Next(2) * AnyTime(), m_random.Next(0, 2));
        },
        state =>
        {
            FreeGift gift = state.FreeGift(Any<FreeGiftType>());
            (gift.CycleScore, gift.CycleIndex, gift.LastClaimedGiftTime) = (m_random.Next(0, 3), m_random.Next(0, 3), AnyTime());
        },
        state =>
        {
            StateServerApi.PlayerStash cards = state.Cards(Any<Glimlet>());
            (cards.Level, cards.Amount) = (m_random.Next(1, 9), m_random.Next(0, 50));
        },
        state => state.Cards(Any<ProfileItem>(), GachaCardType.ProfileBadge).Level = 1,
        state =>
        {
            PlayerCharacter driver = state.Character(Any<Characters>());
            (driver.Uses, driver.Wins, driver.Rank) = (driver.Uses + 1, m_random.Next(0, 3), new StateServerApi.CharacterRank { Level = m_random.Next(0, 9), Xp = m_random.Next(0, 99) });
            driver.CarParts = [.. new[] { CarPartType.Front, CarPartType.Rear, CarPartType.Wheels }.Select(place => new CarPartTypePair { Type = place, Value = Any<CarPart>() })];
        },
        state => state.CharacterLoadouts![m_random.Next(3)]!.CharacterSlots![m_random.Next(3)]!.Character = Any<Characters>(),
        state => state.GlimletLoadouts![m_random.Next(3)]!.GlimletSlots![m_random.Next(3)]!.Glimlet = Any<Glimlet>(),
        state =>
        {
            StateServerApi.ProgressionRewardState reward = state.ProgressionReward(Any<ProgressionReward>());
            (reward.Progress, reward.CompletedTiers) = (reward.Progress + 1, reward.CompletedTiers + m_random.Next(2));
        },
        state => state.Seasons = new StateServerApi.SeasonStates { Current = new StateServerApi.SeasonState { Season = m_random.Next(1, 4), Score = m_random.Next(0, 50), Progress = m_random.Next(0, 2) }, Previous = state.Seasons?.Current },
        state => (state.Ftue ??= new FTUE()).CompletedPhases = [m_random.Next()],
        state => state.ProfileLoadout = new StateServerApi.ProfileLoadout { Title = Any<ProfileItem>(), Frame = new FrameLoadout { Frame = Any<ProfileItem>() } },
        state => state.Events = [new StateServerApi.PlayerEventState { Type = "event", EventId = "run", Score = m_random.Next(1, 99), Start = AnyTime(), End = AnyTime(), Status = EventStatusPlayer.Active }],
    ];

    [Fact]
    public void The_game_holds_what_the_server_holds_after_two_thousand_changes_lost_answers_and_new_logins()
    {
        using OnlineGame game = OnlineGame.LogIn();
        OnlineGame.BearFailures();
        Account account = game.Server.Accounts.Find(AccountManager.AccountId)!;
        (string Path, Fault Fault)[] faults =
        [
            ("/PlayerGetUpdates", Fault.Cut), ("/PlayerGetUpdates", Fault.Garbled), ("/PlayerGetUpdates", Fault.Twice), ("/PlayerAckUpdates", Fault.Refused), ("/PlayerAckUpdates", Fault.Garbled),
        ];
        bool isFaulty = false;
        for (int made = 0; made < 2000;)
        {
            for (int batch = m_random.Next(1, 9); batch > 0; batch--, made++)
            {
                game.ChangeSilently(Changes[m_random.Next(Changes.Length)], Any<UpdateTypes>());
            }
            isFaulty = !isFaulty && m_random.Next(4) == 0;              // two lost answers in a row would end the game
            if (isFaulty)
            {
                (string path, Fault fault) = faults[m_random.Next(faults.Length)];
                game.Server.Faults.Add(path, fault);
            }
            if (m_random.Next(40) == 0)
            {
                game.Server.Faults.Clear();
                game.Restart();
                Assert.True(game.Connect());
                OnlineGame.BearFailures();
            }
            PlayerStateManager.Instance!.DoGetNewUpdates();
            Assert.True(game.RunUntil(() => !RESTQueue.CallInProgress));
        }
        game.Server.Faults.Clear();
        PlayerStateManager.Instance!.DoGetNewUpdates();
        Assert.True(game.RunUntil(() => !RESTQueue.CallInProgress));
        Assert.Equal(Describe(account.State), Describe(OnlineGame.Player.ToRecord()));
    }

    /// <summary>What a state says, whatever the order in which it says it. Records without cards and counters at nothing say nothing: the game makes one for all that it shows.</summary>
    private static string Describe(Record state)
    {
        var copy = new LocalPlayerState();
        Record seen = state.Copy();
        seen.UnseenUpdates = null;
        copy.PopulateFromAPI(seen);
        Record record = copy.ToRecord();
        return string.Join('\n', typeof(Record).GetProperties().Where(field => field.CanWrite).SelectMany(field => Lines(field.Name, field.GetValue(record))));
    }

    private static IEnumerable<string> Lines(string name, object? value) =>
        value is Array all ? all.Cast<object>().Select(one => $"{name} {JsonSerializer.Serialize(one)}").Where(line => !line.EndsWith("\"Stashes\":[]}", StringComparison.Ordinal) && !(name == nameof(Record.Counters) && line.Contains("\"Value\":0,", StringComparison.Ordinal))).Order() : [$"{name} {JsonSerializer.Serialize(value)}"];

    private IEnumerable<T> Several<T>(Func<T> make) => Enumerable.Range(0, m_random.Next(0, 4)).Select(_ => make());

    private T Any<T>() where T : struct, Enum
    {
        T[] values = Enum.GetValues<T>();
        return values[m_random.Next(values.Length)];
    }

    private long AnyTime() => 1_700_000_000_000 + m_random.Next();
}
