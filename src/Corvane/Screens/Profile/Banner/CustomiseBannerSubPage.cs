using Corvane.Backend.Player;
using Corvane.Data.Profile;
using Corvane.Input.Mapping;
using Corvane.Localisation;
using Corvane.Meta.Profile;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>Dresses the player's banner: everything can be tried on, and what the player has can be kept. The other file tells how the choices look.</summary>
public sealed partial class CustomiseBannerSubPage : Component
{
    /// <summary>What the buttons at the side change, in their order.</summary>
    private static readonly ProfileItemType[] s_sections =
        [ProfileItemType.ProfilePattern, ProfileItemType.ProfileFrame, ProfileItemType.ProfileTitle, ProfileItemType.ProfileBadge, ProfileItemType.ProfileBadge, ProfileItemType.ProfileBadge];

    private readonly QXButton[] m_sectionButtons = [];
    private readonly ViewPlayerProfile m_banner = null!;
    private readonly BannerOptionList m_itemList = null!;

    /// <summary>Colours, or the tiers of a badge.</summary>
    private readonly BannerOptionList m_styleList = null!;

    private ProfileLoadoutState m_saved = new();
    private ProfileLoadoutState m_display = new();
    private ProfileItem[] m_items = [];
    private int m_section;

    public Bindable<bool> IsOpen { get; } = new();

    /// <summary>There is something new on the banner, and the player has all of it.</summary>
    public Bindable<bool> CanSave { get; } = new();

    /// <summary>Something on the banner was only tried on: leaving loses everything that is new on it.</summary>
    public bool HasLockedChange { get; private set; }

    /// <summary>The player has won something of a kind and not looked at it yet.</summary>
    public Bindable<bool> HasNewPattern { get; } = new();

    public Bindable<bool> HasNewFrame { get; } = new();

    public Bindable<bool> HasNewTitle { get; } = new();

    /// <summary>What is tried on comes in several colours or tiers.</summary>
    public Bindable<bool> HasStyles { get; } = new();

    /// <summary>Only what the player has is offered.</summary>
    public Bindable<bool> HideLockedItems { get; } = new();

    /// <summary>What was tried on last, and how to get it.</summary>
    public Bindable<string> Context { get; } = new("");

    private static LocalPlayerState Player => PlayerStateManager.Instance!.LocalPlayerState;

    private static IEnumerable<ProfileBadgeTierDefinition> AllTiers => PlayerProfileManager.OrderedBadgeTiers.Where(tier => tier.Level > 0);

    private ProfileColourDefinition[] Colours => [.. ProfileColourDefinition.GetAll().Where(colour => IsOffered(colour.ProfileItem))];

    private ProfileBadgeTierDefinition[] Tiers => [.. AllTiers.Where(tier => !HideLockedItems || !PlayerProfileManager.IsBadgeTierLocked(Item, tier.ProfileBadgeTier))];

    private ProfileItemType Kind => s_sections[m_section];

    /// <summary>The place of the badge that is changed.</summary>
    private int Badge => m_section - Array.IndexOf(s_sections, ProfileItemType.ProfileBadge);

    private ProfileItem Item
    {
        get => Kind switch
        {
            ProfileItemType.ProfilePattern => m_display.Pattern,
            ProfileItemType.ProfileFrame => m_display.Frame,
            ProfileItemType.ProfileTitle => m_display.Title,
            _ => m_display.Badges[Badge],
        };
        set
        {
            switch (Kind)
            {
                case ProfileItemType.ProfilePattern:
                    m_display.Pattern = value;
                    break;
                case ProfileItemType.ProfileFrame:
                    m_display.Frame = value;
                    break;
                case ProfileItemType.ProfileTitle:
                    m_display.Title = value;
                    break;
                default:
                    m_display.Badges[Badge] = value;
                    m_display.BadgeTiers[Badge] = value == 0 ? 0 : Best(value);
                    break;
            }
        }
    }

    /// <summary>Begins anew with what the player has chosen for good.</summary>
    public void Begin()
    {
        (m_saved, m_display, m_section) = (Copy(Player.ProfileLoadout), Copy(Player.ProfileLoadout), 0);
        (m_items, CanSave.Value, HasLockedChange) = ([], false, false);
    }

    public void ShowSection(int section)
    {
        PlayerProfileManager.MarkProfileItemsSeen(m_items);
        m_section = section;
        for (int i = 0; i < m_sectionButtons.Length; i++)
        {
            m_sectionButtons[i].Interactable = i != section;
        }
        m_items = [.. ItemsOf(Kind).Where(IsOffered)];
        HasNewPattern.Value = HasNew(ProfileItemType.ProfilePattern);
        HasNewFrame.Value = HasNew(ProfileItemType.ProfileFrame);
        HasNewTitle.Value = HasNew(ProfileItemType.ProfileTitle);
        Refresh();
    }

    public void Action_HideLocked(bool isHidden)
    {
        if (HideLockedItems != isHidden)
        {
            HideLockedItems.Value = isHidden;
            ShowSection(m_section);
            SelectChosen();
        }
    }

    public void Action_Save()
    {
        if (!CanSave)
        {
            return;
        }
        ProfileLoadoutState before = m_saved;
        m_saved = Copy(m_display);
        Refresh();
        PlayerProfileManager.SetSelectedProfileItems(m_saved, isSaved =>
        {
            if (!isSaved)
            {
                m_saved = before;
                if (this != null && IsActiveAndEnabled)
                {
                    Refresh();
                }
                FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString("LABEL_CHOICE_NOT_SAVED"), pushMessageToFront: true);
            }
        });
    }

    protected override void Awake()
    {
        m_itemList.OnChosen += ChooseItem;
        m_styleList.OnChosen += ChooseStyle;
    }

    protected override void OnEnable()
    {
        IsOpen.Value = true;

        // keys cannot go to the button without trying on what lies between
        ControlMapping.Subscribe(GameInput.Save, OnSavePressed, InputTrigger.Down);
        ControlMapping.Subscribe(GameInput.ToggleTooltip, OnHidePressed, InputTrigger.Down);
        ShowSection(m_section);
        SelectChosen();
    }

    protected override void OnDisable()
    {
        ControlMapping.Unsubscribe(GameInput.Save, OnSavePressed);
        ControlMapping.Unsubscribe(GameInput.ToggleTooltip, OnHidePressed);
        IsOpen.Value = false;
        PlayerProfileManager.MarkProfileItemsSeen(m_items);
    }

    private static bool HasNew(ProfileItemType kind) => ItemsOf(kind).Any(item => !PlayerProfileManager.IsProfileItemSeen(item));

    private static IEnumerable<ProfileItem> ItemsOf(ProfileItemType kind) => kind switch
    {
        ProfileItemType.ProfilePattern => ProfilePatternDefinition.GetAll().OrderBy(one => one.SortOrder).Select(one => one.ProfileItem),
        ProfileItemType.ProfileFrame => ProfileFrameDefinition.GetAll().OrderBy(one => one.SortOrder).Select(one => one.ProfileItem),
        ProfileItemType.ProfileTitle => ProfileTitleDefinition.GetAll().OrderBy(one => one.SortOrder).Select(one => one.ProfileItem),
        _ => ProfileBadgeDefinition.GetAll().OrderBy(one => one.SortOrder).Select(one => one.ProfileItem).Prepend((ProfileItem)0),
    };

    /// <summary>The best tier that the player has of a badge; the first one to try on when there is none yet.</summary>
    private static ProfileBadgeTier Best(ProfileItem badge) =>
        PlayerProfileManager.IsProfileItemLocked(badge) ? AllTiers.First().ProfileBadgeTier : PlayerProfileManager.GetCurrentBadgeTier(badge);

    /// <summary>A banner with all places for badges, used or not.</summary>
    private static ProfileLoadoutState Copy(ProfileLoadoutState loadout)
    {
        var copy = new ProfileLoadoutState(loadout.ToRecord());
        (ProfileItem[] badges, ProfileBadgeTier[] tiers) = (copy.Badges, copy.BadgeTiers);
        Array.Resize(ref badges, PlayerProfileManager.BadgeCount);
        Array.Resize(ref tiers, PlayerProfileManager.BadgeCount);
        (copy.Badges, copy.BadgeTiers) = (badges, tiers);
        return copy;
    }

    private void OnSavePressed(float value)
    {
        if (DialogSystem.Instance.Empty)
        {
            Action_Save();
        }
    }

    private void OnHidePressed(float value)
    {
        if (DialogSystem.Instance.Empty)
        {
            Action_HideLocked(!HideLockedItems);
        }
    }

    /// <summary>A place for a badge may stay empty.</summary>
    private bool IsOffered(ProfileItem item) => !HideLockedItems || item == 0 || !PlayerProfileManager.IsProfileItemLocked(item);

    /// <summary>Keys begin at what is on the banner. Where there is nothing to choose they stay with the sections.</summary>
    private void SelectChosen() => GetComponentInParent<GuiPageContent>()!.Action_SetSelectedSceneObject(
        m_items.Length > 0 ? m_itemList.GetButton(Math.Max(0, Array.IndexOf(m_items, Item))) : m_sectionButtons[(m_section + 1) % m_sectionButtons.Length]);

    private void ChooseItem(int place)
    {
        Item = m_items[place];
        Refresh();
    }

    private void ChooseStyle(int place)
    {
        if (Kind == ProfileItemType.ProfileBadge)
        {
            m_display.BadgeTiers[Badge] = Tiers[place].ProfileBadgeTier;
        }
        else if (Kind == ProfileItemType.ProfilePattern)
        {
            m_display.PatternColour = Colours[place].ProfileItem;
        }
        else
        {
            m_display.FrameColour = Colours[place].ProfileItem;
        }
        Refresh();
    }

    private void Refresh()
    {
        m_banner.Refresh(new ViewPlayerProfileParameters(Player.PlayerName, Player.SelectedCharacter, m_display));
        m_itemList.Show([.. m_items.Select(DescribeItem)]);
        ViewPlayerProfileOptionSlotParameters[] styles = DescribeStyles();
        m_styleList.Show(styles);
        HasStyles.Value = styles.Length > 0;
        bool isNew = !m_display.ToRecord().encode().SequenceEqual(m_saved.ToRecord().encode()), isLocked = PlayerProfileManager.IsLoadoutLocked(m_display);
        (CanSave.Value, HasLockedChange) = (isNew && !isLocked, isNew && isLocked);
        Context.Value = DescribeWay(Item);
    }
}
