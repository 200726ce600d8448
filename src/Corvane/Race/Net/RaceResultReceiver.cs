using Corvane.Backend.Player;
using Corvane.Meta.Economy;
using Corvane.Race.Simulation;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>Notes in the record of the last race what the state server says that it was worth.</summary>
public sealed class RaceResultReceiver : ComponentSingleton<RaceResultReceiver>
{
    private LocalPlayerState m_player = null!;

    /// <summary>Comes with what any race was worth, also one that the player has left long ago.</summary>
    public static event Action<PlayerStateUpdate>? Received;

    /// <summary>The trophies that a race has cost because the game was closed in the middle of it; 0 once the player has been told.</summary>
    public int UntoldLoss { get; set; }

    protected override void Awake()
    {
        base.Awake();
        m_player = PlayerStateManager.Instance!.LocalPlayerState;
        m_player.RegisterInterestUpdates(PlayerStateManager.RaceResultUpdateTypes, OnRaceResultUpdate);
    }

    protected override void OnDestroy()
    {
        m_player.DeregisterInterestUpdates(PlayerStateManager.RaceResultUpdateTypes, OnRaceResultUpdate);
        base.OnDestroy();
    }

    private static T? Find<T>(PlayerStateUpdate update, UpdateOperations operation, Func<PlayerStateDelta, T?[]?> records, Predicate<T> isIt) where T : class => (update.Updates ?? [])
        .Where(one => one?.Operation == operation && one.Delta is not null).SelectMany(one => records(one!.Delta!) ?? []).FirstOrDefault(record => record is not null && isIt(record));

    private void OnRaceResultUpdate(UpdateTypes type, PlayerStateUpdate update)
    {
        Received?.Invoke(update);
        var content = new ContentReceived(update);
        GatchaCardDelta? found = content.GatchaCardDeltas is [var first, ..] ? first : null;
        if (found is { GatchaCardType: GachaCardType.CharacterSpeed })
        {
            UnseenContent.Instance!.Take(content, isLate: true);            // home shows a new driver in person, also one of a race before the game was started
        }
        int trophies = Find(update, UpdateOperations.Inc, delta => delta.Resources, resource => resource.Type == Tarvo.Enums.Resources.Trophies)?.Amount ?? 0;
        if (SessionManager.LastRace is not { IsOnServer: true, IsComplete: false } race)
        {
            // of a race before the game was started; one that was left does not count as driven
            bool wasLeft = SessionManager.LastRace is null && Find(update, UpdateOperations.Set, delta => delta.Counters, counter => counter.Type == Counters.RacesRun) is null;
            UntoldLoss += wasLeft ? Math.Max(0, -trophies) : 0;
            return;
        }
        if (update.ExtraData?.RaceId is { Length: > 0 } id && id != race.Id)
        {
            race.CountFrom(m_player);                                       // of one that the player left, and that has ended only now
            return;
        }
        ChestOrigin box = Find(update, UpdateOperations.Set, delta => delta.Chests, chest => ChestsManager.AllVictoryChestSlots.Contains(chest.Type))?.Type ?? 0;
        race.Complete(m_player, trophies, type == UpdateTypes.RaceResultFirst ? RunData.FirstPlace : RunData.SecondPlace, box, found);
    }
}
