using Corvane.Data.Courses;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Meta;
using Corvane.Meta.Economy;
using Corvane.Meta.Leaderboards;
using Corvane.Screens.Chests;
using Corvane.Screens.Lobby;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Leaderboards;

/// <summary>Celebrates the player's place in the week that is over, hands over what it has brought, and shows what this week is about.</summary>
public sealed class LeaderboardRewardDialog : GuiPageContent<LeaderboardRewardDialogParameters>
{
    private readonly Transform m_picture = null!;
    private readonly ViewReward m_reward = null!;
    private LeaderboardRewardDialogParameters m_parameters = null!;
    private int m_shownSeconds;

    public Bindable<string> Title { get; } = new("");

    /// <summary>The week was about a course; otherwise about wins, for which a sign stands.</summary>
    public Bindable<bool> HasCourses { get; } = new();

    public Bindable<Sprite?> LastMap { get; } = new();

    public Bindable<string> LastName { get; } = new("");

    public Bindable<string> LastResult { get; } = new("");

    public Bindable<Sprite?> NextMap { get; } = new();

    public Bindable<string> NextName { get; } = new("");

    public Bindable<string> TimeLeft { get; } = new("");

    public bool HasLastMap => LastMap.Value != null;

    public bool HasNextMap => NextMap.Value != null;

    public bool HasTimeLeft => TimeLeft.Value.Length > 0;

    public Bindable<Sprite?> ResultIcon { get; } = new();

    public Bindable<string> CollectLabel { get; } = new("");

    public Bindable<bool> IsCollecting { get; } = new();

    private static LeaderboardProvider Boards => ProcessManager.GetSystem<LeaderboardProvider>()!;

    private bool IsBox => StoreBundleDefinition.Get(m_parameters.Reward.Bundle)?.Chest is not (null or 0);

    public void Action_Collect()
    {
        if (IsCollecting)
        {
            return;
        }
        if (IsBox)
        {
            BundleOpeningPage.Show(answer => Boards.RequestCollectReward(m_parameters.Board, answer));
            return;
        }
        IsCollecting.Value = true;
        Boards.RequestCollectReward(m_parameters.Board, content =>
        {
            IsCollecting.Value = false;
            if (content is not null && m_picture.OrNull() is { SceneObject.ActiveInHierarchy: true } picture)
            {
                MovingParticleManager.Instance.OrNull()?.Spawn(MovingParticleManager.ParticleType.SoftCurrencyA, picture);
                OnBack();
            }
        });
    }

    protected override void OnShow(LeaderboardRewardDialogParameters parameters)
    {
        m_parameters = parameters;
        LeaderboardRewardData reward = parameters.Reward;
        Title.Value = StringTable.GetString("TITLE_BOARD_PLACE", reward.Place.Rank);
        m_reward.Show(reward.Bundle);
        CollectLabel.Value = StringTable.GetString(IsBox ? "LABEL_TAP_TO_OPEN" : "BUTTON_COLLECT");
        IsCollecting.Value = false;
        HasCourses.Value = parameters.Board == LeaderboardIdentifier.TimeTrial;
        ResultIcon.Value = Engine.Resources.Load<Sprite>(HasCourses ? "icon_time_trial" : "icon_crown");
        LastResult.Value = LeaderboardEntryUIData.FormatScore(parameters.Board, reward.Place.Score);
        (LastMap.Value, LastName.Value) = (null, HasCourses ? "" : StringTable.GetString("LABEL_BOARD_RACE_WINS"));
        Boards.TryGetMetadata(parameters.Board, out AppleLeaderboardGetMetadataResult? week);
        (NextMap.Value, NextName.Value) = HasCourses ? LookOf(week) : (null, LastName);
        if (HasCourses)
        {
            LeaderboardProvider.RequestMetadata(parameters.Board, reward.Round.UniqueID, last => (LastMap.Value, LastName.Value) = LookOf(last));
        }
        m_shownSeconds = -1;
        Tick();
        TimerManager.OnIntervalOneSecondEvent += Tick;
        AtHide(() => TimerManager.OnIntervalOneSecondEvent -= Tick);
    }

    private static (Sprite? Map, string Name) LookOf(AppleLeaderboardGetMetadataResult? week) =>
        TrackManager.GetDefinitionViaSceneName(week?.SceneName ?? "") is { } track ? (TrackMaps.Get(track), track.TrackName) : (null, "");

    private void Tick()
    {
        int seconds = Boards.TryGetLeaderboardTimeLeft(m_parameters.Board, out TimeSpan left) ? (int)left.TotalSeconds : 0;
        if (seconds != m_shownSeconds)
        {
            m_shownSeconds = seconds;
            TimeLeft.Value = seconds > 0 ? TimeDisplay.GetFormattedTime(TimeDisplay.DisplayType.TimeLeft, TimeSpan.FromSeconds(seconds), shortHand: true).FormattedTime : "";
        }
    }
}
