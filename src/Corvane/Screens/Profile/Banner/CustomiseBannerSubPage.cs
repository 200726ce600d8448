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

    /// <summary>In the open section something else is tried on than what the player wears.</summary>
    public Bindable<bool> CanReset { get; } = new();

    /// <summary>Something on the banner was only tried on: leaving loses everything that is new on it.</summary>
    public bool LoadoutLocked { get; private set; }

    /// <summary>The player has won something of a kind and not looked at it yet.</summary>
    public Bindable<bool> HasNewPattern { get; } = new();

    public Bindable<bool> HasNewFrame { get; } = new();

    public Bindable<bool> HasNewTitle { get; } = new();

    public Bindable<bool> HasNewBadge { get; } = new();

    /// <summary>What is tried on comes in several colours or tiers.</summary>
    public Bindable<bool> HasStyles { get; } = new();

    /// <summary>Only what the player has is offered.</summary>
    public Bindable<bool> HideLockedItems { get; } = new();

    /// <summary>How to get what is tried on, or why the banner cannot be saved.</summary>
    public Bindable<string> ContextString { get; } = new("");

    private static LocalPlayerState Player => PlayerStateManager.Instance!.LocalPlayerState;

    private static IEnumerable<ProfileBadgeTierDefinition> AllTiers => PlayerProfileManager.OrderedBadgeTiers.Where(tier => tier.Level > 0);

    private ProfileColourDefinition[] Colours => [.. ProfileColourDefinition.GetAll().Where(colour => IsOffered(colour.ProfileItem))];

    private ProfileBadgeTierDefinition[] Tiers => [.. AllTiers.Where(tier => !HideLockedItems || !PlayerProfileManager.IsBadgeTierLocked(Tried.Item, tier.ProfileBadgeTier))];

    private ProfileItemType Kind => s_sections[m_section];

    /// <summary>The place of the badge that is changed.</summary>
    private int Badge => m_section - Array.IndexOf(s_sections, ProfileItemType.ProfileBadge);

    /// <summary>What is tried on in the open section. Its style is a colour, the tier of a badge, or 0.</summary>
    private (ProfileItem Item, int Style) Tried
    {
        get => SectionOf(m_display);
        set
        {
            switch (Kind)
            {
                case ProfileItemType.ProfilePattern:
                    (m_display.Pattern, m_display.PatternColour) = (value.Item, (ProfileItem)value.Style);
                    break;
                case ProfileItemType.ProfileFrame:
                    (m_display.Frame, m_display.FrameColour) = (value.Item, (ProfileItem)value.Style);
                    break;
                case ProfileItemType.ProfileTitle:
                    m_display.Title = value.Item;
                    break;
                default:
                    (m_display.Badges[Badge], m_display.BadgeTiers[Badge]) = (value.Item, (ProfileBadgeTier)value.Style);
                    break;
            }
        }
    }

    /// <summary>What the player has saved there.</summary>
    private (ProfileItem Item, int Style) Worn => SectionOf(m_saved);

    /// <summary>Begins anew with what the player has chosen for good.</summary>
    public void Begin()
    {
        (m_saved, m_display, m_section) = (Copy(Player.ProfileLoadout), Copy(Player.ProfileLoadout), 0);
        (m_items, CanSave.Value, LoadoutLocked) = ([], false, false);
    }

    /// <summary>Takes back everything that was tried on and not saved.</summary>
    public void Discard() => (m_display, CanSave.Value, LoadoutLocked) = (Copy(m_saved), false, false);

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
        HasNewBadge.Value = HasNew(ProfileItemType.ProfileBadge);
        Refresh();
    }

    public void Action_ToggleHideLockedItems(bool isHidden)
    {
        if (HideLockedItems != isHidden)
        {
            HideLockedItems.Value = isHidden;
            ShowSection(m_section);
            SelectChosen();
        }
    }

    /// <summary>Takes back what was tried on in the open section, and leaves the others as they are.</summary>
    public void Action_CancelCustomisation()
    {
        if (CanReset)
        {
            Tried = Worn;
            Refresh();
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
        m_itemList.OnPressed += SelectStyle;
        m_styleList.OnChosen += ChooseStyle;
    }

    protected override void OnEnable()
    {
        IsOpen.Value = true;

        // keys cannot go to the buttons without trying on what lies between
        ControlMapping.Subscribe(GameInput.Save, OnSavePressed, InputTrigger.Down);
        ControlMapping.Subscribe(GameInput.Reset, OnResetPressed, InputTrigger.Down);
        ControlMapping.Subscribe(GameInput.ToggleTooltip, OnHidePressed, InputTrigger.Down);
        ShowSection(m_section);
        SelectChosen();
    }

    protected override void OnDisable()
    {
        ControlMapping.Unsubscribe(GameInput.Save, OnSavePressed);
        ControlMapping.Unsubscribe(GameInput.Reset, OnResetPressed);
        ControlMapping.Unsubscribe(GameInput.ToggleTooltip, OnHidePressed);
        IsOpen.Value = false;
        PlayerProfileManager.MarkProfileItemsSeen(m_items);
    }

    private static bool HasNew(ProfileItemType kind) => ItemsOf(kind).Any(item => !PlayerProfileManager.IsProfileItemSeen(item));

    private static IEnumerable<ProfileItem> ItemsOf(ProfileItemType kind) => kind switch
    {
        ProfileItemType.ProfilePattern => ProfilePatternDefinition.GetAll().OrderBy(one => one.SortOrder).Select(one => one.ProfileItem),
        ProfileItemType.ProfileFrame => ProfileFrameDefinition.GetAll().OrderBy(one => one.SortOrder).Select(one => one.ProfileItem),
        ProfileItemType.ProfileTitle => ProfileTitleDefinition.GetAll().OrderBy(one => one.SortOrder).Select(one => one.ProfileItem).Prepend((ProfileItem)0),
        _ => ProfileBadgeDefinition.GetAll().OrderBy(one => one.SortOrder).Select(one => one.ProfileItem).Prepend((ProfileItem)0),
    };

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

    private void OnResetPressed(float value)
    {
        if (DialogSystem.Instance.Empty)
        {
            Action_CancelCustomisation();
        }
    }

    private void OnHidePressed(float value)
    {
        if (DialogSystem.Instance.Empty)
        {
            Action_ToggleHideLockedItems(!HideLockedItems);
        }
    }

    /// <summary>The place for the title or for a badge may stay empty.</summary>
    private bool IsOffered(ProfileItem item) => !HideLockedItems || item == 0 || !PlayerProfileManager.IsProfileItemLocked(item);

    /// <summary>Keys begin at what is on the banner. Where there is nothing to choose they stay with the sections.</summary>
    private void SelectChosen() => GetComponentInParent<GuiPageContent>()!.Action_SetSelectedSceneObject(
        m_items.Length > 0 ? m_itemList.GetButton(Math.Max(0, Array.IndexOf(m_items, Tried.Item))) : m_sectionButtons[(m_section + 1) % m_sectionButtons.Length]);

    /// <summary>On their own way down to the tiers keys would try on another badge.</summary>
    private void SelectStyle()
    {
        if (m_styleList.FindChosen() is { } style)
        {
            QXSelectableController.Instance.OrNull()?.SelectThis(style);
        }
    }

    private (ProfileItem Item, int Style) SectionOf(ProfileLoadoutState banner) => Kind switch
    {
        ProfileItemType.ProfilePattern => (banner.Pattern, (int)banner.PatternColour),
        ProfileItemType.ProfileFrame => (banner.Frame, (int)banner.FrameColour),
        ProfileItemType.ProfileTitle => (banner.Title, 0),
        _ => (banner.Badges[Badge], (int)banner.BadgeTiers[Badge]),
    };

    /// <summary>The colour stays; a badge comes in the tier in which it is worn, or else in its first.</summary>
    private void ChooseItem(int place)
    {
        ProfileItem item = m_items[place];
        Tried = Kind != ProfileItemType.ProfileBadge ? (item, Tried.Style) : item == Worn.Item ? Worn : (item, item == 0 ? 0 : (int)AllTiers.First().ProfileBadgeTier);
        Refresh();
    }

    private void ChooseStyle(int place)
    {
        Tried = (Tried.Item, Kind == ProfileItemType.ProfileBadge ? (int)Tiers[place].ProfileBadgeTier : (int)Colours[place].ProfileItem);
        Refresh();
    }

    private void Refresh()
    {
        m_banner.Refresh(new ViewPlayerProfileParameters(Player.PlayerName, Player.SelectedCharacter, m_display));
        m_itemList.Show([.. m_items.Select(DescribeItem)]);
        ViewPlayerProfileOptionSlotParameters[] styles = DescribeStyles();
        m_styleList.Show(styles);
        m_styleList.Chain(above: m_itemList.FindChosen());
        HasStyles.Value = styles.Length > 0;
        bool isNew = !m_display.ToRecord().encode().SequenceEqual(m_saved.ToRecord().encode()), isLocked = PlayerProfileManager.IsLoadoutLocked(m_display);
        (CanSave.Value, LoadoutLocked) = (isNew && !isLocked, isNew && isLocked);
        (CanReset.Value, ContextString.Value) = (Tried != Worn, DescribeContext());
    }
}
