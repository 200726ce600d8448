using Corvane.Localisation;
using Corvane.Meta;
using Corvane.Meta.Leaderboards;
using Corvane.Platform.Leaderboards;
using Corvane.Screens.Flow;
using Corvane.Screens.Lobby;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Leaderboards;

/// <summary>Shows the boards on which players compare themselves: each among all or friends, this week or the last one, and what its places bring.</summary>
public sealed class LeaderboardsOverlay : GuiPageContent
{
    /// <summary>In the order of the tabs.</summary>
    private static readonly LeaderboardIdentifier[] s_tabs = [LeaderboardIdentifier.RunWins, LeaderboardIdentifier.Prestige, LeaderboardIdentifier.TimeTrial];

    /// <summary>So many rows are seen without moving the list.</summary>
    private const int RowsInSight = 6;

    private readonly TabView m_tabs = null!;
    private readonly ViewsListAdapter m_list = null!;
    private readonly string m_rowTemplate = "leaderboard_row";
    private readonly LeaderboardEntryUIComponent m_localLeaderboardEntryFooter = null!;
    private readonly ViewLeaderboardRewardsInfo m_leaderboardRewardsInfo = null!;
    private readonly ViewReward m_rewardInSight = null!;
    private readonly HashSet<LeaderboardIdentifier> m_offeredRewards = [];

    private LeaderboardIdentifier m_board;

    /// <summary>What the list shows; null for nothing.</summary>
    private LeaderboardStanding? m_standing;

    /// <summary>Tells the answer that is awaited from those to earlier questions.</summary>
    private int m_question;
    private bool m_isAsking;
    private int m_shownSeconds;
    private bool m_isShown;
    private bool m_hadPlatform;

    public Bindable<string> Title { get; } = new("");

    public Bindable<string> Description { get; } = new("");

    public Bindable<string> ScoreLabel { get; } = new("");

    public Bindable<string> TimeLeft { get; } = new("");

    public bool HasTimeLeft => TimeLeft.Value.Length > 0;

    public bool HasNotice => Notice.Value.Length > 0 && !ShowRewardInformationPanel;

    /// <summary>What the board is about, for whoever sees its week for the first time. Until that is put away there are no other tabs.</summary>
    public Bindable<string> Welcome { get; } = new("");

    public bool IsFirstVisit => Welcome.Value.Length > 0;

    /// <summary>Nothing lies over the board that is to be put away first.</summary>
    public bool CanTurnToOthers => !IsFirstVisit && !ShowRewardInformationPanel;

    /// <summary>Keys lead back from here, and no further.</summary>
    public bool IsLastBoard => m_board == s_tabs[^1];

    /// <summary>The rows wait until that panel has gone and keys are elsewhere: else the list moves to the row that was beside it.</summary>
    public Bindable<bool> CanChooseRows { get; } = new(true);

    public Bindable<bool> AmongFriends { get; } = new();

    public Bindable<bool> IsLastWeek { get; } = new();

    /// <summary>The board begins anew each week.</summary>
    public Bindable<bool> HasWeeks { get; } = new();

    public Bindable<bool> IsLoading { get; } = new();

    /// <summary>There are no rows: what to say in their place.</summary>
    public Bindable<string> Notice { get; } = new("");

    public Bindable<bool> CanTryAgain { get; } = new();

    public Bindable<bool> HasRows { get; } = new();

    /// <summary>The player's own row stands once more below the others, which may have to be moved to find it.</summary>
    public Bindable<bool> HasOwnRowBelow { get; } = new(true);

    /// <summary>The rewards are shown in place of the rows.</summary>
    public Bindable<bool> ShowRewardInformationPanel { get; } = new();

    public bool ShowsRows => HasRows && !ShowRewardInformationPanel;

    public Bindable<bool> IsPossibleRewardsLoaded { get; } = new();

    /// <summary>What the player's own place would bring, or what there is to win.</summary>
    public Bindable<bool> HasRewardInSight { get; } = new();

    public Bindable<string> RewardPlaces { get; } = new("");

    public Bindable<string> RewardsLabel { get; } = new("");

    private static LeaderboardProvider Boards => ProcessManager.GetSystem<LeaderboardProvider>()!;

    private bool IsUsualView => !IsLastWeek && !AmongFriends;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        LeaderboardProvider boards = Boards;                                // may have gone before the page
        boards.OnLeaderboardRefreshed += OnLeaderboardRefreshed;
        TimerManager.OnIntervalOneSecondEvent += Tick;
        AtHide(() =>
        {
            boards.OnLeaderboardRefreshed -= OnLeaderboardRefreshed;
            TimerManager.OnIntervalOneSecondEvent -= Tick;
        });
        AtHide(() => m_isShown = false);
        m_offeredRewards.Clear();
        m_isShown = true;
        m_tabs.Select(Math.Max(0, Array.IndexOf(s_tabs, (parameters as LeaderboardsPageParameters)?.Board ?? 0)));
    }

    /// <summary>The tabs begin before the page does.</summary>
    public void OnTabSelected(int index)
    {
        if (!m_isShown)
        {
            return;
        }
        m_board = s_tabs[index];
        HasWeeks.Value = m_board != LeaderboardIdentifier.Prestige;
        (ShowRewardInformationPanel.Value, IsLastWeek.Value) = (false, IsLastWeek && HasWeeks);
        Title.Value = StringTable.GetString(m_board switch { LeaderboardIdentifier.RunWins => "LABEL_BOARD_RACE_WINS", LeaderboardIdentifier.TimeTrial => "BUTTON_TIME_TRIAL", _ => "RESOURCE_PRESTIGE" });
        Description.Value = StringTable.GetString(m_board switch
        {
            LeaderboardIdentifier.RunWins => "LABEL_LEADERBOARDS_RACE_WINS_INFO",
            LeaderboardIdentifier.TimeTrial => "LABEL_LEADERBOARDS_TIME_TRIAL_INFO",
            _ => "LABEL_LEADERBOARDS_PRESTIGE_INFO",
        });
        ScoreLabel.Value = StringTable.GetString(m_board switch { LeaderboardIdentifier.RunWins => "LABEL_BOARD_WINS", LeaderboardIdentifier.TimeTrial => "LABEL_RACE_TIME", _ => "LABEL_BOARD_PRESTIGE" });
        Look();
        Visit();
    }

    public void Action_ShowFriends(bool friends)
    {
        AmongFriends.Value = friends;
        Look();
    }

    public void Action_ShowLastWeek(bool last)
    {
        IsLastWeek.Value = last;
        Look();
    }

    /// <summary>Shows what the places bring, or the places again.</summary>
    public void Action_ShowRewardInformation()
    {
        ShowRewardInformationPanel.Value = !ShowRewardInformationPanel;
        ShowRewards();
    }

    public void Action_TryAgain() => Look();

    /// <summary>The player knows what the board is about: it is news no more. Without a server nobody is told, and the panel goes all the same.</summary>
    public void Action_FirstTimePanelDismissed()
    {
        Boards.SetLeaderboardVisited(m_board);
        Visit();
    }

    /// <summary>Goes where the board's results are made.</summary>
    public void Action_Race()
    {
        if (m_board == LeaderboardIdentifier.TimeTrial)
        {
            MenuSystem.Instance.MoveToPage(MenuPageIdentifier.time_trial_page);
        }
        else if (AppFlow.Offline)
        {
            MenuSystem.Instance.MoveToPage(MenuPageIdentifier.lobby_setup);
        }
        else
        {
            LeagueRace.Begin();
        }
    }

    /// <summary>Shows another board or another view of it, from nothing.</summary>
    private void Look()
    {
        m_question++;
        (m_isAsking, m_hadPlatform) = (false, Boards.HasPlatform);
        Show(null);
        if (!m_hadPlatform)
        {
            // the server may be on its way
            (IsLoading.Value, Notice.Value, CanTryAgain.Value) = (!AppFlow.Offline, AppFlow.Offline ? StringTable.GetString("BODY_BOARD_ALONE") : "", false);
        }
        else if (IsUsualView && Boards.TryGetStanding(m_board, out LeaderboardStanding? standing))
        {
            Show(standing);
        }
        else
        {
            (IsLoading.Value, Notice.Value, CanTryAgain.Value) = (true, "", false);
            Ask();
        }
        Boards.RefreshLeaderboard(m_board);
        ShowRewards();
        OfferReward();
        m_shownSeconds = -1;
        Tick();
    }

    /// <summary>Loads the view that is shown, unless that is under way.</summary>
    private void Ask()
    {
        if (m_isAsking)
        {
            return;
        }
        m_isAsking = true;
        int question = m_question;
        Boards.Load(m_board, IsLastWeek, AmongFriends ? LeaderboardPlayerScope.FriendsOnly : LeaderboardPlayerScope.Global, LeaderboardProvider.MostEntries, (succeeded, standing) =>
        {
            if (question != m_question || this.OrNull() is null)
            {
                return;
            }
            m_isAsking = false;
            if (succeeded)
            {
                Show(standing);
            }
            if (m_standing is null)
            {
                Say(succeeded ? "BODY_BOARD_EMPTY" : "BODY_BOARD_FAILED", canTryAgain: !succeeded);
            }
        });
    }

    private void Say(string text, bool canTryAgain) => (IsLoading.Value, Notice.Value, CanTryAgain.Value) = (false, StringTable.GetString(text), canTryAgain);

    /// <summary>Fills the rows, unless they are the same as before: the player may be on the way through them.</summary>
    private void Show(LeaderboardStanding? standing)
    {
        IReadOnlyList<LeaderboardEntry> entries = standing?.Entries ?? [];
        if (m_standing is null || !entries.SequenceEqual(m_standing.Entries) || entries.Count == 0)
        {
            LeaderboardEntryUIComponent row = Engine.Resources.Load<SceneObject>(m_rowTemplate)!.GetComponent<LeaderboardEntryUIComponent>()!;
            m_list.SetUp(row, LeaderboardEntryUIData.ForAll(m_board, standing));
            if (m_standing is null)
            {
                m_list.ScrollTo(0);
            }
        }
        m_standing = standing;
        m_localLeaderboardEntryFooter.Refresh(LeaderboardEntryUIData.ForLocalPlayer(m_board, standing?.Own));
        HasRows.Value = entries.Count > 0;
        HasOwnRowBelow.Value = entries.Count > RowsInSight || !entries.Any(entry => entry.PlayerId == standing!.Own?.PlayerId);
        if (HasRows)
        {
            (IsLoading.Value, Notice.Value, CanTryAgain.Value) = (false, "", false);
        }
        else if (standing is not null)
        {
            Say("BODY_BOARD_EMPTY", canTryAgain: false);
        }
    }

    private void ShowRewards()
    {
        LeaderboardRewardParameters? reward = m_leaderboardRewardsInfo.Show(Boards, m_board);
        IsPossibleRewardsLoaded.Value = HasWeeks && Boards.TryGetMetadata(m_board, out _);
        ShowRewardInformationPanel.Value &= IsPossibleRewardsLoaded;
        RewardsLabel.Value = StringTable.GetString(ShowRewardInformationPanel ? "BUTTON_BOARD_PLACES" : "BUTTON_BOARD_REWARDS");
        HasRewardInSight.Value = reward is not null && !IsLastWeek;
        if (reward is not null)
        {
            m_rewardInSight.Show(reward.Bundle);
            RewardPlaces.Value = reward.ForPlaces;
        }
    }

    private void Visit()
    {
        bool wasShown = IsFirstVisit;
        Welcome.Value = !Boards.IsFirstTimeLeaderboard(m_board) ? ""
            : StringTable.GetString(m_board == LeaderboardIdentifier.TimeTrial ? "BODY_TIME_TRIAL_FIRST_VISIT" : "BODY_RACE_WINS_FIRST_VISIT");
        CanChooseRows.Value &= !IsFirstVisit;
        if (wasShown != IsFirstVisit)
        {
            RoutineUtils.WaitForUI(() =>
            {
                SetSelectedSceneObject(this.OrNull()?.FirstSelected, forceSelection: false);                                // the button is there by then
                CanChooseRows.Value = !IsFirstVisit;
            });
        }
    }

    private void OfferReward()
    {
        if (Boards.GetReward(m_board) is { } reward && DialogSystem.Instance.Empty && m_offeredRewards.Add(m_board))
        {
            DialogSystem.Instance.ShowPage(DialogPageIdentifier.leaderboard_reward, new LeaderboardRewardDialogParameters(m_board, reward));
        }
    }

    private void OnLeaderboardRefreshed(LeaderboardIdentifier board)
    {
        if (board != m_board)
        {
            return;
        }
        if (IsUsualView && Boards.TryGetStanding(m_board, out LeaderboardStanding? standing))
        {
            Show(standing);
        }
        else if ((!IsLastWeek || CanTryAgain) && Boards.HasPlatform)
        {
            Ask();
        }
        ShowRewards();
        OfferReward();
        Visit();
    }

    private void Tick()
    {
        if (m_hadPlatform != Boards.HasPlatform)
        {
            Look();
            return;
        }
        Boards.RefreshLeaderboard(m_board);
        int seconds = !IsLastWeek && Boards.TryGetLeaderboardTimeLeft(m_board, out TimeSpan left) ? (int)left.TotalSeconds : 0;
        if (seconds != m_shownSeconds)
        {
            m_shownSeconds = seconds;
            TimeLeft.Value = seconds > 0 ? TimeDisplay.GetFormattedTime(TimeDisplay.DisplayType.TimeLeft, TimeSpan.FromSeconds(seconds), shortHand: true).FormattedTime : "";
        }
    }
}
