using Corvane.Data.Profile;
using Corvane.Data.Rewards;
using Corvane.Localisation;
using Corvane.Meta.Profile;
using Corvane.Meta.Progress;
using Corvane.Screens.Events;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>All badges that there are, in as many cabinets as they fill, as far as the player has come with each, and what leads to the next tier of one of them.</summary>
public sealed class CabinetSubPage : Component
{
    private readonly ViewBadgeCabinet m_cabinet = null!;
    private readonly ViewProfileBadgeDefinition m_viewBadgeCurrent = null!;
    private readonly ViewProfileBadgeDefinition m_viewBadgeNext = null!;
    private readonly ViewProgressBar m_progressBar = null!;
    private readonly ViewProgressionReward m_progressionRewardView = null!;
    private readonly int m_maximumBadgesPerCabinet = 12;
    private ProfileItem[][] m_cabinets = [];
    private int m_cabinetIndex;
    private bool m_isSeen;

    public Bindable<int> CabinetCount { get; } = new();

    public bool HasSeveralCabinets => CabinetCount > 1;

    /// <summary>How many of the badges the player has won.</summary>
    public Bindable<string> WonText { get; } = new("");

    /// <summary>The chosen badge, and what it takes to make it better.</summary>
    public Bindable<string> BadgeName { get; } = new("");

    public Bindable<string> Description { get; } = new("");

    /// <summary>The chosen badge can still become better.</summary>
    public Bindable<bool> HasNext { get; } = new();

    /// <summary>Where keys begin; null while the cabinet is shut.</summary>
    public Selectable? FirstBadge => IsActiveAndEnabled ? m_cabinet.First.GetComponent<QXButton>() : null;

    /// <summary>The player leaves the profile. Until then badges are new for the banner, too.</summary>
    public void ForgetNews()
    {
        if (m_isSeen)
        {
            m_isSeen = false;
            PlayerProfileManager.MarkProfileItemsSeen(ProfileBadgeDefinition.GetAll().Select(badge => badge.ProfileItem));
        }
    }

    public void Action_MoveToNextCabinet() => ShowCabinet((m_cabinetIndex + 1) % CabinetCount);

    public void Action_MoveToPreviousCabinet() => ShowCabinet((m_cabinetIndex + CabinetCount - 1) % CabinetCount);

    protected override void Awake() => m_cabinet.OnBadgeSelected += badge => OnBadgeSelected(((ViewProfileBadgeDefinitionParameters)badge.ViewParameters!).Badge);

    protected override void OnEnable()
    {
        IReadOnlyList<ProfileBadgeDefinition> badges = ProfileBadgeDefinition.GetAll();
        m_cabinets = [.. badges.Select(badge => badge.ProfileItem).Chunk(m_maximumBadgesPerCabinet)];
        CabinetCount.Value = m_cabinets.Length;
        WonText.Value = StringTable.GetString("LABEL_BADGES_WON", badges.Count(badge => !PlayerProfileManager.IsProfileItemLocked(badge.ProfileItem)), badges.Count);
        ShowCabinet(0);
    }

    /// <summary>The profile may have led past the cabinet to another tab.</summary>
    protected override void Update() => m_isSeen = true;

    private void ShowCabinet(int index)
    {
        m_cabinetIndex = index;
        m_cabinet.Refresh(new ViewBadgeCabinetParameters([.. m_cabinets[index].Select(badge => (badge, PlayerProfileManager.GetCurrentBadgeTier(badge)))]));
        OnBadgeSelected(m_cabinets[index][0]);
    }

    private void OnBadgeSelected(ProfileItem badge)
    {
        ProfileBadgeTier current = PlayerProfileManager.GetCurrentBadgeTier(badge), next = PlayerProfileManager.GetNextBadgeTier(badge);
        BadgeName.Value = StringTable.GetString(ProfileBadgeDefinition.Get(badge)!.Name);
        ProgressionRewardDefinition? goal = ProgressionRewardDefinition.Get(ProfileBadgeDefinition.Get(badge)!.ProgressionReward);
        int stage = PlayerProfileManager.OrderedBadgeTiers.TakeWhile(tier => tier.ProfileBadgeTier != current).Count();
        HasNext.Value = next != 0 && stage < goal?.Requirements.Count;
        if (!HasNext || goal is null)
        {
            return;
        }
        m_viewBadgeCurrent.Refresh(new ViewProfileBadgeDefinitionParameters(badge, current));
        m_viewBadgeNext.Refresh(new ViewProfileBadgeDefinitionParameters(badge, next));
        int progress = ProgressionRewardManager.GetProgressionRewardProgress(goal.ProgressionReward);
        m_progressionRewardView.Refresh(new ViewProgressionRewardParameters(goal.ProgressionReward, stage, progress));
        int done = goal.ConvertDisplayData(progress);
        int[] steps = [.. goal.Requirements.Select(goal.ConvertDisplayData)];
        Description.Value = StringTable.GetString("BODY_BADGE_NEXT", Math.Max(0, steps[stage] - done), StringTable.GetString(ProfileBadgeTierDefinition.Get(next)!.Name));
        m_progressBar.Refresh(new ViewProgressBarParameters(steps, done, done));
    }
}
