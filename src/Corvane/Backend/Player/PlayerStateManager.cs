using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Data.Store;
using StateServerApi;
using Tarvo.Enums;
using Record = StateServerApi.PlayerState;

namespace Corvane.Backend.Player;

/// <summary>Holds the state of the player who is logged in, and keeps it as the server has it.</summary>
public sealed partial class PlayerStateManager : ComponentSingleton<PlayerStateManager>
{
    private bool m_stateUpdateActive = true;
    private bool m_isAsking;
    private bool m_isPopulated;

    /// <summary>Comes when a batch of updates has had all its effects.</summary>
    public FastAction<LocalPlayerState>? LocalPlayerStateUpdated { get; set; }

    /// <summary>The updates that bring what a race was worth, by the place of the player's team.</summary>
    public static IReadOnlyList<UpdateTypes> RaceResultUpdateTypes { get; } = [UpdateTypes.RaceResultFirst, UpdateTypes.RaceResultSecond, UpdateTypes.RaceResultOther];

    /// <summary>Always there; empty before the first login.</summary>
    public LocalPlayerState LocalPlayerState { get; } = new();

    /// <summary>Takes the state that came with a login, and tells the server what the player chose without it since the last one.</summary>
    public void RefreshFromAccountState(Record snapshot)
    {
        bool isKnown = m_isPopulated;
        (byte[] teams, byte[] powerUps) = EncodeLoadouts();
        LocalPlayerState.PopulateFromAPI(snapshot);
        m_isPopulated = true;
        if (snapshot.UnseenUpdates?.OfType<PlayerStateUpdate>().ToArray() is { Length: > 0 } unseen)
        {
            OnStateUpdates(unseen);
        }
        if (!RESTClient.IsOffline)
        {
            OfflineChoices.Tell(snapshot);
        }
        if (isKnown)
        {
            // choices that are being told come back as an update, and where nothing is new, what screens put together at this moment stays
            (byte[] Teams, byte[] PowerUps) told = EncodeLoadouts();
            if (!OfflineChoices.IsBeingTold(Endpoints.CardsSetCharacterLoadouts) && !teams.SequenceEqual(told.Teams))
            {
                QXEventDispatch.GenerateEvent(EventNames.CharacterSlotsUpdated);
            }
            if (!OfflineChoices.IsBeingTold(Endpoints.CardsSetGlimletLoadouts) && !powerUps.SequenceEqual(told.PowerUps))
            {
                QXEventDispatch.GenerateEvent(EventNames.GlimletSlotsUpdated);
            }
            QXEventDispatch.GenerateEvent(EventNames.PlayerStateIngestUpdateComplete);
            LocalPlayerStateUpdated.Invoke(LocalPlayerState);
        }
        PlayerStateFile.Save(LocalPlayerState);
    }

    /// <summary>Takes the state that this device keeps, until the servers have told theirs.</summary>
    public void TakeKeptState(Record state)
    {
        LocalPlayerState.PopulateFromAPI(state);
        m_isPopulated = true;
    }

    /// <summary>Writes the player down for games without a server. Before the login the game knows nothing of the player, and leaves what was kept.</summary>
    public void Keep()
    {
        if (m_isPopulated)
        {
            PlayerStateFile.Save(LocalPlayerState);
        }
    }

    /// <summary>Takes updates or leaves them to the server: it sends them again until they are taken.</summary>
    public void ToggleStateUpdate(bool active) => m_stateUpdateActive = active;

    /// <summary>Forgets what this device keeps of the player, until the next login.</summary>
    public void DeletePlayerState()
    {
        m_isPopulated = false;
        PlayerStateFile.Delete();
    }

    /// <summary>Asks the server for updates that have not come yet.</summary>
    public void DoGetNewUpdates()
    {
        if (m_stateUpdateActive && !m_isAsking)
        {
            m_isAsking = true;
            RESTQueue.PostWithAuthorization(
                Endpoints.PlayerGetUpdates, new GetUpdatesRequest { EventSchedulesCRC = DataManager.EventSchedulesCRC }, RESTDispatch.CreateBinaryResponseHandler((_, _) => m_isAsking = false));
        }
    }

    protected override void Awake()
    {
        base.Awake();
        RESTDispatch.OnStateUpdates += OnStateUpdates;
        QXDeveloperDiagnostics.AddHandler(DiagnosticsHandler);
        StoreBundleDefinition.LocalPlayerTier = static () => Instance.OrNull()?.LocalPlayerState.Tier ?? 0;
    }

    protected override void OnDestroy()
    {
        Keep();
        RESTDispatch.OnStateUpdates -= OnStateUpdates;
        QXDeveloperDiagnostics.RemoveHandler(DiagnosticsHandler);
        base.OnDestroy();
    }

    protected override void OnApplicationFocus(bool focused)
    {
        if (!focused)
        {
            Keep();
        }
    }

    protected override void OnApplicationQuit() => Keep();

    private static void DoAckUpdates(IEnumerable<PlayerStateUpdate> updates) => RESTQueue.PostWithAuthorization(
        Endpoints.PlayerAckUpdates, new AckUpdatesRequest { UpdateIds = [.. updates.Select(update => update.UpdateId ?? "")] }, RESTDispatch.BinaryResponseHandler, addToFront: true);

    private void DiagnosticsHandler(IDictionary<string, string> diagnostics) =>
        diagnostics["EABID"] = LocalPlayerState.ExperimentGroupId.Length > 0 ? LocalPlayerState.ExperimentGroupId : "N/A";

    /// <summary>The player's teams and sets of power-ups, to tell whether they are still the same.</summary>
    private (byte[] Teams, byte[] PowerUps) EncodeLoadouts()
    {
        Record player = LocalPlayerState.ToRecord();
        return (new Record { ActiveCharacterLoadout = player.ActiveCharacterLoadout, CharacterLoadouts = player.CharacterLoadouts }.encode(),
            new Record { ActiveGlimletLoadout = player.ActiveGlimletLoadout, GlimletLoadouts = player.GlimletLoadouts }.encode());
    }

    /// <summary>Tells the server that the updates have come, and applies them in the order in which things happened.</summary>
    private void OnStateUpdates(IReadOnlyList<PlayerStateUpdate> updates)
    {
        if (!m_stateUpdateActive)
        {
            return;
        }
        PlayerStateUpdate[] sorted = [.. updates.OrderBy(update => update.Time)];
        if (!RESTClient.IsOffline)
        {
            DoAckUpdates(sorted);
        }
        foreach (PlayerStateUpdate update in sorted)
        {
            LocalPlayerState.IngestUpdate(update);
        }
        LocalPlayerStateUpdated.Invoke(LocalPlayerState);
        // the results of a race go on to take the ranks that it has made ready
        if (RESTClient.IsOffline || sorted.Any(update => RaceResultUpdateTypes.Contains(update.UpdateType) || update.UpdateType == UpdateTypes.CharacterRankUp))
        {
            Keep();
        }
    }
}
