using System.Diagnostics.CodeAnalysis;
using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Meta.Economy;
using Corvane.Platform;
using Corvane.Platform.Leaderboards;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Leaderboards;

/// <summary>
/// The boards on which players compare themselves, as far as somebody keeps boards. It loads them by itself: at the start, when a round ends, when the
/// player's own result has changed, and while somebody looks; one without rounds also every few minutes. Without anybody who keeps boards there are none, and nobody is asked.
/// </summary>
public sealed class LeaderboardProvider : ISystem
{
    /// <summary>How many of the best places are shown.</summary>
    public const int MostEntries = 100;

    /// <summary>A board is never loaded twice in fewer seconds.</summary>
    private const double ShortestPause = 10;

    /// <summary>A board without rounds is loaded again after so many minutes, also while nobody looks.</summary>
    private const double ClassicLeaderboardWaitForRefreshMinutes = 5;

    private readonly KnownLeaderboard[] m_boards =
    [
        new(LeaderboardIdentifier.Prestige, "grp.Prestige"),
        new(LeaderboardIdentifier.RunWins, "grp.RaceWins"),
        new(LeaderboardIdentifier.TimeTrial, "grp.TimeTrial"),
    ];

    private GameCenterLeaderboard m_platform;

    /// <summary>What the server puts behind the names of the boards; null until it has told.</summary>
    private string? m_suffix;
    private bool m_isAskingForSuffix;

    /// <summary>Tells answers to questions of before a <see cref="Clear"/> from others.</summary>
    private int m_generation;

    /// <param name="platform">Who keeps the boards.</param>
    public LeaderboardProvider(GameCenterLeaderboard platform)
    {
        m_platform = platform;
        ProcessManager.SubscribeToAction(this, SystemAction.Initialise, _ =>
        {
            TimerManager.OnIntervalOneSecondEvent += Look;
            AppleLeaderboardState.OnAppleLeaderboardChanged += OnOwnScoreChanged;
            QXEventDispatch.RegisterInterest(EventNames.GameReloading, this);
        });
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, _ =>
        {
            TimerManager.OnIntervalOneSecondEvent -= Look;
            AppleLeaderboardState.OnAppleLeaderboardChanged -= OnOwnScoreChanged;
            QXEventDispatch.UnregisterAllInterests(this);
            Clear();
        });
    }

    /// <summary>A reward of last week waits.</summary>
    public static FastAction? OnRewardFound { get; set; }

    /// <summary>Comes when what is known of a board has changed, or could not be loaded.</summary>
    public FastAction<LeaderboardIdentifier>? OnLeaderboardRefreshed { get; set; }

    /// <summary>Who keeps the boards. Another one begins from nothing.</summary>
    public GameCenterLeaderboard Platform
    {
        get => m_platform;
        set
        {
            Clear();
            m_platform = value;
        }
    }

    /// <summary>There is somebody who keeps boards, so that it is worth waiting for one.</summary>
    public bool HasPlatform => m_platform.IsAvailable;

    /// <summary>Whether a board is known and its round runs.</summary>
    public bool IsLeaderboardAvailable(LeaderboardIdentifier board) => HasPlatform && Find(board).Standing?.Round.IsOpenAt(ServerTime.CurrentTime) == true;

    public bool AreAnyLeaderboardsAvailable() => Array.Exists(m_boards, board => IsLeaderboardAvailable(board.Identifier));

    /// <summary>The last question for a board had no answer, and there is nothing to show.</summary>
    public bool HasFailed(LeaderboardIdentifier board) => Find(board) is { HasFailed: true, Standing: null };

    /// <summary>The present round with its best places.</summary>
    public bool TryGetStanding(LeaderboardIdentifier board, [NotNullWhen(true)] out LeaderboardStanding? standing)
    {
        standing = IsLeaderboardAvailable(board) ? Find(board).Standing : null;
        return standing is not null;
    }

    /// <summary>How long the present round still runs; false for one without an end.</summary>
    public bool TryGetLeaderboardTimeLeft(LeaderboardIdentifier board, out TimeSpan left)
    {
        left = TryGetStanding(board, out LeaderboardStanding? standing) && standing.Round.Type == LeaderboardType.Recurring ? standing.Round.EndDate - ServerTime.CurrentTime : default;
        return left > TimeSpan.Zero;
    }

    /// <summary>Tells the present round of a board, which is another one after each of its ends.</summary>
    public bool TryGetCurrentLeaderboardUniqueId(LeaderboardIdentifier board, out int uniqueId)
    {
        uniqueId = TryGetStanding(board, out LeaderboardStanding? standing) ? standing.Round.UniqueID : 0;
        return standing is not null;
    }

    /// <summary>The player's own result in the present round; 0 without one.</summary>
    public bool TryGetLocalLeaderboardEntryScore(LeaderboardIdentifier board, out long score)
    {
        score = TryGetStanding(board, out LeaderboardStanding? standing) ? standing.Own?.Score ?? 0 : 0;
        return standing is not null;
    }

    /// <summary>Tells where the present round is driven, and what its places bring.</summary>
    public bool TryGetMetadata(LeaderboardIdentifier board, [NotNullWhen(true)] out AppleLeaderboardGetMetadataResult? metadata)
    {
        metadata = IsLeaderboardAvailable(board) ? Find(board).Metadata : null;
        return metadata is not null;
    }

    /// <summary>What the server keeps of the player and the present round.</summary>
    public bool TryGetPlayerData(LeaderboardIdentifier board, [NotNullWhen(true)] out AppleLeaderboardGetPlayerDataResult? data)
    {
        data = IsLeaderboardAvailable(board) ? Find(board).PlayerData : null;
        return data is not null;
    }

    /// <summary>Whether the present round is news: since the game began, and until the player looks at it. A board without an end is never news.</summary>
    public bool IsFirstTimeLeaderboard(LeaderboardIdentifier board) => IsLeaderboardAvailable(board) && Find(board).IsNew == true;

    /// <summary>What the last round has brought and waits, also while no round runs; null for nothing.</summary>
    public LeaderboardRewardData? GetReward(LeaderboardIdentifier board) => HasPlatform ? Find(board).Reward : null;

    public bool IsRewardAvailable(LeaderboardIdentifier board) => GetReward(board) is not null;

    /// <summary>Wants to know what is new on a board; it is loaded as soon as that makes sense.</summary>
    public void RefreshLeaderboard(LeaderboardIdentifier board) => Find(board).IsWanted = true;

    /// <summary>Asks for another view of a board than the one that is kept. The callback comes exactly once.</summary>
    public void Load(LeaderboardIdentifier board, bool isPrevious, LeaderboardPlayerScope scope, int entries, Action<bool, LeaderboardStanding?> callback) =>
        m_platform.Load(Find(board).Id + m_suffix, isPrevious, scope, entries, callback);

    /// <summary>Asks where a round is driven and what its places bring. The callback gets null without an answer.</summary>
    public static void RequestMetadata(LeaderboardIdentifier board, int uniqueId, Action<AppleLeaderboardGetMetadataResult?> callback) =>
        Ask(Endpoints.LeaderboardGetMetadata, new AppleLeaderboardGetMetadataRequest { LeaderboardId = board, LeaderboardUniqueId = uniqueId }, result => callback(result?.AppleLeaderboardGetMetadataResult));

    /// <summary>The player has looked at the present round: it is news no more.</summary>
    public void SetLeaderboardVisited(LeaderboardIdentifier board)
    {
        if (!IsFirstTimeLeaderboard(board))
        {
            return;
        }
        KnownLeaderboard known = Find(board);
        known.IsNew = false;
        SetCurrentLeaderboard(board, known.Standing!.Round, static _ => { });
        OnLeaderboardRefreshed.Invoke(board);
    }

    /// <summary>Takes what the last round has brought. The callback gets what it was, or null, and then the reward still waits.</summary>
    public void RequestCollectReward(LeaderboardIdentifier board, Action<ContentReceived?> callback)
    {
        if (GetReward(board) is not { } reward)
        {
            callback(null);
            return;
        }
        int generation = m_generation;
        var request = new AppleLeaderboardCollectRewardRequest { LeaderboardId = board, LeaderboardUniqueId = reward.Round.UniqueID, Rank = reward.Place.Rank, TotalPlayers = reward.TotalPlayerCount };
        PlayerRequest.Post(Endpoints.LeaderboardsCollectReward2, request, UpdateTypes.AppleLeaderboardCollectReward, update =>
        {
            if (update is not null && generation == m_generation)
            {
                Find(board).Reward = null;
                OnLeaderboardRefreshed.Invoke(board);
            }
            callback(update is null ? null : new ContentReceived(update));
        });
    }

    /// <summary>Forgets all boards; they are loaded anew.</summary>
    public void Clear()
    {
        m_generation++;
        (m_suffix, m_isAskingForSuffix) = (null, false);
        Array.ForEach(m_boards, static board => board.Reset());
    }

    /// <summary>Tells the server which round the player is in. The callback hears whether that is new to it.</summary>
    private static void SetCurrentLeaderboard(LeaderboardIdentifier board, Leaderboard round, Action<bool> callback) => Ask(
        Endpoints.LeaderboardSetCurrentLeaderboard2,
        new AppleLeaderboardSetCurrentLeaderboardRequest { LeaderboardId = board, LeaderboardUniqueId = round.UniqueID },
        result => callback(result?.AppleLeaderboardSetCurrentLeaderboardResult?.IsNew == true));

    private static bool IsDue(KnownLeaderboard board) => board.Standing?.Round is not { } round
        || (board.IsWanted && Time.UnscaledNow >= board.LastLoad + ShortestPause)
        || (round.Type == LeaderboardType.Recurring ? ServerTime.CurrentTime >= round.NextStartDate : Time.UnscaledNow >= board.LastLoad + (ClassicLeaderboardWaitForRefreshMinutes * 60));

    /// <summary>The server refuses with an answer, too.</summary>
    private static void Ask(Endpoints endpoint, Protocol.EncodableMessage request, Action<Result?> callback) =>
        RESTQueue.PostWithAuthorization(endpoint, request, RESTDispatch.CreateBinaryResponseHandler((_, result) => callback(result?.Error is null ? result : null)));

    private KnownLeaderboard Find(LeaderboardIdentifier board) => Array.Find(m_boards, one => one.Identifier == board)!;

    private void Event_GameReloading() => Clear();

    private void OnOwnScoreChanged(LeaderboardIdentifier board, IReadOnlyList<AppleLeaderboardEntry> entries)
    {
        if (Array.Exists(m_boards, one => one.Identifier == board))
        {
            RefreshLeaderboard(board);
        }
    }

    private void Look()
    {
        if (!HasPlatform || (m_suffix is null && !AskForSuffix()))
        {
            return;
        }
        foreach (KnownLeaderboard board in m_boards)
        {
            if (board.Pace.IsTime && IsDue(board))
            {
                Load(board);
            }
        }
    }

    /// <summary>Whether there is nobody to ask, so that the boards have their plain names.</summary>
    private bool AskForSuffix()
    {
        if (RESTClient.IsOffline)
        {
            m_suffix = "";
            return true;
        }
        if (!m_isAskingForSuffix)
        {
            m_isAskingForSuffix = true;
            int generation = m_generation;
            Ask(Endpoints.LeaderboardGetLeaderboardSuffix, new AppleLeaderboardGetLeaderboardSuffixRequest { ClientVersion = MasterManifest.VersionNumber }, result =>
            {
                if (generation == m_generation)
                {
                    m_suffix = result?.AppleLeaderboardGetLeaderboardSuffixResult?.Suffix ?? "";
                }
            });
        }
        return false;
    }

    private void Load(KnownLeaderboard board)
    {
        int generation = m_generation;
        board.Pace.Ask();
        board.IsWanted = false;
        Load(board.Identifier, isPrevious: false, LeaderboardPlayerScope.Global, MostEntries, (_, standing) =>
        {
            if (generation != m_generation)
            {
                return;
            }
            // a round that is over already is as good as none: the next one is a little late
            board.Pace.TakeAnswer(hasHelped: standing?.Round.IsOpenAt(ServerTime.CurrentTime) == true);
            if (standing is not null && standing.Round != board.Standing?.Round)
            {
                board.Forget();
            }
            board.HasFailed = standing is null;
            (board.Standing, board.LastLoad) = (standing ?? board.Standing, Time.UnscaledNow);
            if (standing?.Round.Type == LeaderboardType.Recurring && !RESTClient.IsOffline)
            {
                AskServer(board, standing.Round);
            }
            OnLeaderboardRefreshed.Invoke(board.Identifier);
        });
    }

    /// <summary>Asks for what the platform does not know of a round, as far as it is missing.</summary>
    private void AskServer(KnownLeaderboard board, Leaderboard round)
    {
        int generation = m_generation;
        if (board.IsNew is null)
        {
            board.IsNew = false;                                            // asked once: the next answer would be another one
            SetCurrentLeaderboard(board.Identifier, round, isNew => Take(() => board.IsNew = isNew));
        }
        if (board.Metadata is null)
        {
            RequestMetadata(board.Identifier, round.UniqueID, metadata => Take(() => board.Metadata = metadata));
        }
        // the first time of a round brings what is offered for taking part
        if (board.PlayerData is null || board is { Standing.Own: not null, Metadata.ParticipationReward: not null, PlayerData.ParticipationRewardIdClaimed: 0 })
        {
            var request = new AppleLeaderboardGetPlayerDataRequest { LeaderboardId = board.Identifier, LeaderboardUniqueId = round.UniqueID };
            Ask(Endpoints.LeaderboardGetPlayerData, request, result => Take(() => board.PlayerData = result?.AppleLeaderboardGetPlayerDataResult));
        }
        if (!board.IsRewardKnown)
        {
            Load(board.Identifier, isPrevious: true, LeaderboardPlayerScope.Global, 0, (succeeded, previous) =>
            {
                if (previous?.Own is not { } place)
                {
                    Take(() => board.IsRewardKnown = succeeded);
                    return;
                }
                var request = new AppleLeaderboardGetCurrentRewardRequest
                {
                    LeaderboardId = board.Identifier,
                    LeaderboardUniqueId = previous.Round.UniqueID,
                    Rank = place.Rank,
                    TotalPlayers = previous.TotalPlayerCount,
                };
                Ask(Endpoints.LeaderboardsGetCurrentReward, request, result => Take(() =>
                {
                    StoreBundles bundle = result?.AppleLeaderboardGetCurrentRewardResult?.Bundle ?? 0;
                    board.IsRewardKnown = result is not null;
                    board.Reward = bundle == 0 ? null : new LeaderboardRewardData(bundle, previous.Round, place, previous.TotalPlayerCount);
                    if (board.Reward is not null)
                    {
                        OnRewardFound.Invoke();
                    }
                }));
            });
        }

        // by now it may be another round
        void Take(Action take)
        {
            if (generation == m_generation && board.Standing?.Round == round)
            {
                take();
                OnLeaderboardRefreshed.Invoke(board.Identifier);
            }
        }
    }
}
