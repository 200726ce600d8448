using Corvane.Data.Profile;
using Corvane.Data.Rewards;
using Corvane.Localisation;
using Corvane.Meta.Profile;
using Corvane.Meta.Progress;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>All badges that there are, as far as the player has come with each, and what leads to the next tier of one of them.</summary>
public sealed class CabinetSubPage : Component
{
    private readonly Transform m_cabinet = null!;
    private readonly string m_badgeEntryTemplate = "";
    private readonly ViewProfileBadgeDefinition m_viewBadgeCurrent = null!;
    private readonly ViewProfileBadgeDefinition m_viewBadgeNext = null!;
    private readonly ViewProgressionReward m_progressionRewardView = null!;
    private readonly List<ViewProfileBadgeDefinition> m_badges = [];
    private bool m_isSeen;

    /// <summary>How many of the badges the player has won.</summary>
    public Bindable<string> WonText { get; } = new("");

    /// <summary>The chosen badge, and what it takes to make it better.</summary>
    public Bindable<string> BadgeName { get; } = new("");

    public Bindable<string> Description { get; } = new("");

    /// <summary>The chosen badge can still become better.</summary>
    public Bindable<bool> HasNext { get; } = new();

    public Bindable<float> Progress { get; } = new();

    /// <summary>Where keys begin; null while the cabinet is shut.</summary>
    public Selectable? FirstBadge => IsActiveAndEnabled ? m_badges[0].GetComponent<QXButton>() : null;

    /// <summary>The player leaves the profile. Until then badges are new for the banner, too.</summary>
    public void ForgetNews()
    {
        if (m_isSeen)
        {
            m_isSeen = false;
            PlayerProfileManager.MarkProfileItemsSeen(ProfileBadgeDefinition.GetAll().Select(badge => badge.ProfileItem));
        }
    }

    protected override void OnEnable()
    {
        IReadOnlyList<ProfileBadgeDefinition> badges = ProfileBadgeDefinition.GetAll();
        while (m_badges.Count < badges.Count)
        {
            m_badges.Add(MakeEntry(badges[m_badges.Count].ProfileItem));
        }
        for (int i = 0; i < badges.Count; i++)
        {
            m_badges[i].Refresh(new ViewProfileBadgeDefinitionParameters(badges[i].ProfileItem, PlayerProfileManager.GetCurrentBadgeTier(badges[i].ProfileItem)));
        }
        WonText.Value = StringTable.GetString("LABEL_BADGES_WON", badges.Count(badge => !PlayerProfileManager.IsProfileItemLocked(badge.ProfileItem)), badges.Count);
        OnBadgeSelected(badges[0].ProfileItem);
    }

    /// <summary>The profile may have led past the cabinet to another tab.</summary>
    protected override void Update() => m_isSeen = true;

    private ViewProfileBadgeDefinition MakeEntry(ProfileItem badge)
    {
        SceneObject entry = Instantiate(Engine.Resources.Load<SceneObject>(m_badgeEntryTemplate)!, m_cabinet);
        QXButton button = entry.GetComponent<QXButton>()!;
        button.OnClick.AddListener(() => OnBadgeSelected(badge));
        button.SetNavigationAction(() => OnBadgeSelected(badge));
        return entry.GetComponent<ViewProfileBadgeDefinition>()!;
    }

    private void OnBadgeSelected(ProfileItem badge)
    {
        ProfileBadgeTier current = PlayerProfileManager.GetCurrentBadgeTier(badge), next = PlayerProfileManager.GetNextBadgeTier(badge);
        BadgeName.Value = StringTable.GetString(ProfileBadgeDefinition.Get(badge)!.Name);
        m_viewBadgeCurrent.Refresh(new ViewProfileBadgeDefinitionParameters(badge, current));
        ProgressionRewardDefinition? goal = ProgressionRewardDefinition.Get(ProfileBadgeDefinition.Get(badge)!.ProgressionReward);
        int stage = PlayerProfileManager.OrderedBadgeTiers.TakeWhile(tier => tier.ProfileBadgeTier != current).Count();
        HasNext.Value = next != 0 && stage < goal?.Requirements.Count;
        if (!HasNext || goal is null)
        {
            Description.Value = StringTable.GetString(ProfileBadgeTierDefinition.Get(current)?.Name ?? 0);
            return;
        }
        m_viewBadgeNext.Refresh(new ViewProfileBadgeDefinitionParameters(badge, next));
        int progress = ProgressionRewardManager.GetProgressionRewardProgress(goal.ProgressionReward);
        m_progressionRewardView.Refresh(new ViewProgressionRewardParameters(goal.ProgressionReward, stage, progress));
        int done = goal.ConvertDisplayData(progress), required = goal.ConvertDisplayData(goal.Requirements[stage]);
        Description.Value = StringTable.GetString("BODY_BADGE_NEXT", Math.Max(0, required - done), StringTable.GetString(ProfileBadgeTierDefinition.Get(next)!.Name));
        Progress.Value = Math.Clamp((float)done / required, 0, 1);
    }
}
