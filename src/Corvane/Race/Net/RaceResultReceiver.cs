using Corvane.Backend.Player;
using Corvane.Meta.Economy;
using Corvane.Race.Simulation;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>Notes in the record of a race what the state server says that it was worth, and tells everybody who waits for that.</summary>
public sealed class RaceResultReceiver : ComponentSingleton<RaceResultReceiver>
{
    /// <summary>Seconds after which a result is not worth waiting for: others may drive on for half a minute.</summary>
    private const double Patience = 60;

    private LocalPlayerState m_player = null!;
    private double m_ended;

    /// <summary>The record of the latest race on a server. The result may come after the race was left; null before the first one.</summary>
    public RunData? LatestRun { get; private set; }

    /// <summary>The player's race is over, and nobody has said yet what it was worth.</summary>
    public bool IsWaiting => LatestRun is { RunHasEnded: true, HasReceivedRaceResults: false } && Time.UnscaledNow - m_ended < Patience;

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

    protected override void Update()
    {
        if (SessionManager.CurrentSession is { IsLocalConnection: false, IsRunning: true } session && session.CurrentRunData != LatestRun)
        {
            LatestRun = session.CurrentRunData;
            SessionManager.Instance!.LastRaceCounters.Clear();
            SessionManager.Instance.LastRaceCounters.TakeSnapshot(m_player);
        }
        if (LatestRun?.RunHasEnded != true)
        {
            m_ended = Time.UnscaledNow;
        }
    }

    private static T? Find<T>(PlayerStateUpdate update, UpdateOperations operation, Func<PlayerStateDelta, T?[]?> records, Predicate<T> isIt) where T : class => (update.Updates ?? [])
        .Where(one => one?.Operation == operation && one.Delta is not null).SelectMany(one => records(one!.Delta!) ?? []).FirstOrDefault(record => record is not null && isIt(record));

    private void OnRaceResultUpdate(UpdateTypes type, PlayerStateUpdate update)
    {
        if (LatestRun is not { HasReceivedRaceResults: false } run)
        {
            // of a race before the game was started
            return;
        }
        int trophies = Find(update, UpdateOperations.Inc, delta => delta.Resources, resource => resource.Type == Tarvo.Enums.Resources.Trophies)?.Amount ?? 0;
        if (Find(update, UpdateOperations.Set, delta => delta.Chests, chest => ChestsManager.AllVictoryChestSlots.Contains(chest.Type)) is { } chest)
        {
            (run.EmptyChestSlot, run.ForceShowVictoryChest) = (chest.Type, true);
        }
        run.SetResult(trophies, type == UpdateTypes.RaceResultFirst ? RunData.FirstPlace : RunData.SecondPlace);
        (SessionManager.Instance!.CachedSessionResults.ShouldPresent, SessionManager.Instance.CachedSessionResults.TrophyDelta) = (true, trophies);
        SessionManager.Instance.LastRaceCounters.TakeSnapshot(m_player);
        QXEventDispatch.GenerateEvent("OnRaceResultUpdateReceived");
    }
}
