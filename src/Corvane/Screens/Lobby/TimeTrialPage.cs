using Corvane.Data.Courses;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Meta;
using Corvane.Meta.Leaderboards;
using Corvane.Meta.Progress;
using Corvane.Meta.Roster;
using Corvane.Platform.Leaderboards;
using Corvane.Screens.Flow;
using Corvane.Screens.Leaderboards;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>
/// The course on which everybody drives against the clock this week, the player's best time there, the board, and what its places bring. Without a server
/// the player's own clock is left, on any course.
/// </summary>
public sealed class TimeTrialPage : GuiPageContent
{
    private const LeaderboardIdentifier Board = LeaderboardIdentifier.TimeTrial;

    private readonly TrackDataView m_trackView = null!;
    private readonly ViewsListAdapter m_list = null!;
    private readonly string m_rowTemplate = "leaderboard_row_narrow";
    private readonly ViewLeaderboardRewardsInfo m_leaderboardRewardsInfo = null!;
    private readonly ViewTimeTrialReward m_playerRewardView = null!;
    private int m_lastVisitedTimeTrialUniqueId;
    private bool m_hasOfferedReward;
    private int m_shownSeconds;

    /// <summary>What the list of places shows.</summary>
    private IReadOnlyList<LeaderboardEntry> m_entries = [];

    /// <summary>There is somebody who keeps boards.</summary>
    public Bindable<bool> HasBoards { get; } = new();

    /// <summary>The board is known, with its course.</summary>
    public Bindable<bool> IsLeaderboardLoaded { get; } = new();

    /// <summary>The board is on its way.</summary>
    public Bindable<bool> IsLoading { get; } = new();

    /// <summary>There is nobody who keeps a board, or the board did not come: what to say about it.</summary>
    public Bindable<string> Notice { get; } = new("");

    /// <summary>The player has never been here, and has not read yet what this page is about.</summary>
    public Bindable<bool> IsFirstTimePageAccess { get; } = new();

    public Bindable<string> TimeLeft { get; } = new("");

    public bool HasTimeLeft => TimeLeft.Value.Length > 0;

    public bool HasNotice => Notice.Value.Length > 0;

    public Bindable<string> CourseFacts { get; } = new("");

    public Bindable<string> BestTime { get; } = new("");

    public Bindable<string> Place { get; } = new("");

    public Bindable<string> DriverName { get; } = new("");

    public Bindable<Sprite?> DriverFace { get; } = new();

    public Bindable<bool> HasCourse { get; } = new();

    /// <summary>What the places bring is shown where the places stand.</summary>
    public Bindable<bool> IsShowingRewards { get; } = new();

    public bool ShowsRewards => IsLeaderboardLoaded && IsShowingRewards;

    public bool ShowsBoard => IsLeaderboardLoaded && !IsShowingRewards;

    /// <summary>Without a server no week has a course, and the player leafs through all.</summary>
    public Bindable<bool> CanChooseCourse { get; } = new();

    private static LeaderboardProvider Boards => ProcessManager.GetSystem<LeaderboardProvider>()!;

    private static PracticeRaceChoice Practice => ProcessManager.GetSystem<PracticeRaceChoice>()!;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        LeaderboardProvider boards = Boards;                                // may have gone before the page
        boards.OnLeaderboardRefreshed += OnLeaderboardRefreshed;
        TimerManager.OnIntervalOneSecondEvent += Tick;
        AtHide(() =>
        {
            QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
            boards.OnLeaderboardRefreshed -= OnLeaderboardRefreshed;
            TimerManager.OnIntervalOneSecondEvent -= Tick;
        });
        m_hasOfferedReward = false;
        Characters driver = CharactersManager.Instance!.GetCachedCharacterSlots(CharactersManager.PlayerLoadout)[0].Character;
        (DriverName.Value, DriverFace.Value) = (CharacterDefinition.Get(driver)?.Name ?? "", DriverPortraits.GetFace(driver));
        Boards.RefreshLeaderboard(Board);
        Refresh();
    }

    /// <summary>Looks for a race in the week that is shown. Without a server there is nothing to look for.</summary>
    public void Action_OnRaceButtonPressed()
    {
        if (AppFlow.Offline)
        {
            PracticeRace.Start(Practice.Track, RaceMode.TimeTrial1P, [], Practice.Laps);
            return;
        }
        Boards.TryGetCurrentLeaderboardUniqueId(Board, out int week);
        LeagueRace.Search(new MatchmakingPageParameters(RaceMode.TimeTrial1P, week));
    }

    /// <summary>Leafs so many courses further; after the last comes the first.</summary>
    public void Action_SelectTrack(int delta)
    {
        TrackDefinition[] tracks = [.. TrackManager.OnOffer];
        Practice.Track = tracks[(Array.IndexOf(tracks, Practice.Track) + delta + tracks.Length) % tracks.Length];
        Refresh();
    }

    public void Action_ShowRewards() => IsShowingRewards.Value = true;

    public void Action_HideRewards() => IsShowingRewards.Value = false;

    public void Action_ShowBestTimes() => MenuSystem.Instance.MoveToPage(MenuPageIdentifier.leaderboards_page, new LeaderboardsPageParameters(Board));

    public void Action_ContinueFirstTimePageAccess()
    {
        IsFirstTimePageAccess.Value = false;
        SetSelectedSceneObject(FirstSelected, forceSelection: false);
    }

    private void OnLeaderboardRefreshed(LeaderboardIdentifier board)
    {
        if (board == Board)
        {
            Refresh();
        }
    }

    private void Refresh()
    {
        HasBoards.Value = Boards.HasPlatform;
        bool isKnown = Boards.TryGetStanding(Board, out LeaderboardStanding? standing) & Boards.TryGetMetadata(Board, out AppleLeaderboardGetMetadataResult? week);
        IsLeaderboardLoaded.Value = isKnown;
        IsLoading.Value = !isKnown && !AppFlow.Offline && !Boards.HasFailed(Board);
        Notice.Value = isKnown || IsLoading ? "" : StringTable.GetString(AppFlow.Offline ? "BODY_TIME_TRIAL_ALONE" : "BODY_BOARD_FAILED");
        CanChooseCourse.Value = AppFlow.Offline && !isKnown;
        TrackDefinition? track = isKnown ? TrackManager.GetDefinitionViaSceneName(week!.SceneName ?? "") : AppFlow.Offline ? Practice.Track : null;
        int laps = isKnown ? week!.LapCount : Practice.Laps;
        HasCourse.Value = track is not null;
        if (track is not null)
        {
            m_trackView.SetUp(track, null);
            CourseFacts.Value = $"{track.ZoneName} · {TrackManager.GetDifficultyDefinition(track.Difficulty)?.DifficultyName} · {StringTable.GetString(Strings.LABEL_NUMBER_OF_LAPS, laps)}";
        }
        TimeSpan? best = isKnown ? TimeToBeat.FromScore(standing!.Own?.Score ?? 0) : track is null ? null : BestTimes.Instance!.Get(track.SceneName, laps);
        BestTime.Value = TimeFormatting.LocaliseTimeTrialRaceDuration(best ?? TimeSpan.Zero);
        Place.Value = standing?.Own is { } own ? $"{own.Rank:n0}" : StringTable.GetString(Strings.LABEL_NA);
        ShowPlaces(standing);
        m_leaderboardRewardsInfo.Show(Boards, Board);
        m_playerRewardView.Show(Boards);
        if (isKnown)
        {
            Visit(standing!.Round.UniqueID);
        }
        OfferReward();
        m_shownSeconds = -1;
        Tick();
    }

    /// <summary>Fills the list of places, unless it is the same as before: the player may be on the way through it.</summary>
    private void ShowPlaces(LeaderboardStanding? standing)
    {
        IReadOnlyList<LeaderboardEntry> entries = standing?.Entries ?? [];
        if (!m_list.IsSetUp || !entries.SequenceEqual(m_entries))
        {
            m_entries = entries;
            m_list.SetUp(Engine.Resources.Load<SceneObject>(m_rowTemplate)!.GetComponent<LeaderboardEntryUIComponent>()!, LeaderboardEntryUIData.ForAll(Board, standing));
        }
    }

    /// <summary>The player sees the week now, which is news no more the next time.</summary>
    private void Visit(int week)
    {
        if (week != m_lastVisitedTimeTrialUniqueId)
        {
            IsFirstTimePageAccess.Value = IsFirstTimePageAccess || m_lastVisitedTimeTrialUniqueId == 0;
            m_lastVisitedTimeTrialUniqueId = week;
            QXPropertyStore.SaveImmediate();
        }
        Boards.SetLeaderboardVisited(Board);
    }

    /// <summary>Last week comes first, but only once for each time that the player comes here.</summary>
    private void OfferReward()
    {
        if (!m_hasOfferedReward && Boards.GetReward(Board) is { } reward && DialogSystem.Instance.Empty)
        {
            m_hasOfferedReward = true;
            DialogSystem.Instance.ShowPage(DialogPageIdentifier.leaderboard_reward, new LeaderboardRewardDialogParameters(Board, reward));
        }
    }

    private void Tick()
    {
        if (HasBoards != Boards.HasPlatform)
        {
            Refresh();
            return;
        }
        Boards.RefreshLeaderboard(Board);
        int seconds = Boards.TryGetLeaderboardTimeLeft(Board, out TimeSpan left) ? (int)left.TotalSeconds : 0;
        if (seconds != m_shownSeconds)
        {
            m_shownSeconds = seconds;
            TimeLeft.Value = seconds > 0 ? TimeDisplay.GetFormattedTime(TimeDisplay.DisplayType.TimeLeft, TimeSpan.FromSeconds(seconds), shortHand: true).FormattedTime : "";
        }
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile) => m_lastVisitedTimeTrialUniqueId = properties.AsInt(ViewRaceTimeTrial.KeyLastVisitedTimeTrialUniqueId);

    private void OnPropertyStoreSave(QXPropertyList properties) => properties.AddProperty(ViewRaceTimeTrial.KeyLastVisitedTimeTrialUniqueId, m_lastVisitedTimeTrialUniqueId);
}
