using Corvane.Backend.Player;
using Corvane.Data.Profile;
using Corvane.Input.Mapping;
using Corvane.Localisation;
using Corvane.Meta.Profile;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>
/// Dresses the player's banner. One part of it at a time is customised: everything can be tried on there, and is kept or taken back on the way
/// out. What the player has can then be saved. The other file tells how the choices look.
/// </summary>
public sealed partial class CustomiseBannerSubPage : Component
{
    /// <summary>The parts of a banner, in the order of their cards, with the places for badges.</summary>
    private static readonly (ProfileItemType Type, int Badge)[] s_parts =
    [
        (ProfileItemType.ProfilePattern, 0), (ProfileItemType.ProfileFrame, 0), (ProfileItemType.ProfileTitle, 0),
        (ProfileItemType.ProfileBadge, 0), (ProfileItemType.ProfileBadge, 1), (ProfileItemType.ProfileBadge, 2),
    ];

    /// <summary>What the player reads above the choices for each part.</summary>
    private static readonly string[] s_titles =
        ["LABEL_BANNER_PATTERN", "LABEL_BANNER_FRAME", "LABEL_PROFILE_TITLE", "LABEL_BANNER_BADGE_1", "LABEL_BANNER_BADGE_2", "LABEL_BANNER_BADGE_3"];

    private readonly QXButton[] m_cards = [];
    private readonly ViewPlayerProfile m_bannerView = null!;

    /// <summary>Shows on the banner which part is meant.</summary>
    private readonly RectTransform m_mark = null!;
    private readonly BannerOptionList m_itemList = null!;

    /// <summary>Colours, or the tiers of a badge.</summary>
    private readonly BannerOptionList m_styleList = null!;

    /// <summary>What others see.</summary>
    private ProfileLoadoutState m_equippedLoadout = new();

    /// <summary>What the player has chosen since then.</summary>
    private ProfileLoadoutState m_pendingSaveLoadout = new();

    /// <summary>What is tried on.</summary>
    private ProfileLoadoutState m_displayLoadout = new();

    /// <summary>What was tried on last in this part of all that the player has.</summary>
    private (ProfileItem Item, int Style) m_lastUnlocked;
    private ProfileItem[] m_items = [];
    private int m_customisingBadgeIndex;

    public Bindable<bool> IsOpen { get; } = new();

    /// <summary>A part of the banner is being changed. Otherwise all of them are to be seen.</summary>
    public Bindable<bool> Customising { get; } = new();

    /// <summary>The part that is being changed, or was last.</summary>
    public Bindable<ProfileItemType> CustomisingType { get; } = new(ProfileItemType.ProfilePattern);

    /// <summary>The part that is marked on the banner; 0 for none.</summary>
    public Bindable<ProfileItemType> HighlightedType { get; } = new();

    /// <summary>Which of the badges that is.</summary>
    public Bindable<int> HighlightedBadgeIndex { get; } = new();

    /// <summary>The thing, colour or tier to which the player has come.</summary>
    public Bindable<int> FocusedIdentifier { get; } = new();

    /// <summary>The banner shows something else than others see.</summary>
    public Bindable<bool> LoadoutChanged { get; } = new();

    /// <summary>Some of what was chosen the player does not have: nothing of it can be saved before that comes off.</summary>
    public Bindable<bool> LoadoutLocked { get; } = new();

    /// <summary>All parts are to be seen, there is something new on them, and the player has all of it.</summary>
    public Bindable<bool> CanSave { get; } = new();

    /// <summary>What is tried on comes in several colours or tiers.</summary>
    public Bindable<bool> HasStyles { get; } = new();

    /// <summary>Only what the player has is offered.</summary>
    public Bindable<bool> HideLockedItems { get; } = new();

    /// <summary>What a press on the button beside the choices does.</summary>
    public Bindable<string> CurrentMenuAction { get; } = new("");

    /// <summary>What the player changes.</summary>
    public Bindable<string> Title { get; } = new("");

    /// <summary>The name of what is tried on, and how it is won.</summary>
    public Bindable<string> ContextString { get; } = new("");

    private static LocalPlayerState Player => PlayerStateManager.Instance!.LocalPlayerState;

    private static IEnumerable<ProfileBadgeTierDefinition> AllTiers => PlayerProfileManager.OrderedBadgeTiers.Where(tier => tier.Level > 0);

    private ProfileColourDefinition[] Colours => [.. ProfileColourDefinition.GetAll().Where(colour => IsOffered(colour.ProfileItem))];

    private ProfileBadgeTierDefinition[] Tiers => [.. AllTiers.Where(tier => !HideLockedItems || !PlayerProfileManager.IsBadgeTierLocked(Tried.Item, tier.ProfileBadgeTier))];

    private (ProfileItemType Type, int Badge) Part => (CustomisingType, m_customisingBadgeIndex);

    /// <summary>The card from which the player came to that part.</summary>
    private QXButton Card => m_cards[Array.IndexOf(s_parts, Part)];

    private GuiPageContent Content => GetComponentInParent<GuiPageContent>()!;

    /// <summary>What is tried on in the part that is changed. Its style is a colour, the tier of a badge, or 0.</summary>
    private (ProfileItem Item, int Style) Tried
    {
        get => Find(m_displayLoadout, Part);
        set
        {
            switch (Part.Type)
            {
                case ProfileItemType.ProfilePattern:
                    (m_displayLoadout.Pattern, m_displayLoadout.PatternColour) = (value.Item, (ProfileItem)value.Style);
                    break;
                case ProfileItemType.ProfileFrame:
                    (m_displayLoadout.Frame, m_displayLoadout.FrameColour) = (value.Item, (ProfileItem)value.Style);
                    break;
                case ProfileItemType.ProfileTitle:
                    m_displayLoadout.Title = value.Item;
                    break;
                default:
                    (m_displayLoadout.Badges[Part.Badge], m_displayLoadout.BadgeTiers[Part.Badge]) = (value.Item, (ProfileBadgeTier)value.Style);
                    break;
            }
        }
    }

    /// <summary>What was there when the player came to it.</summary>
    private (ProfileItem Item, int Style) Kept => Find(m_pendingSaveLoadout, Part);

    /// <summary>Begins anew with what others see.</summary>
    public void Begin()
    {
        m_equippedLoadout = Copy(Player.ProfileLoadout);
        (Customising.Value, CustomisingType.Value, m_customisingBadgeIndex) = (false, ProfileItemType.ProfilePattern, 0);
        Discard();
    }

    /// <summary>Takes back everything that was not saved.</summary>
    public void Discard()
    {
        (m_pendingSaveLoadout, m_displayLoadout) = (Copy(m_equippedLoadout), Copy(m_equippedLoadout));
        (LoadoutChanged.Value, LoadoutLocked.Value, CanSave.Value) = (false, false, false);
    }

    public void Action_CustomisePattern() => StartCustomising(ProfileItemType.ProfilePattern);

    public void Action_CustomiseFrame() => StartCustomising(ProfileItemType.ProfileFrame);

    public void Action_CustomiseTitle() => StartCustomising(ProfileItemType.ProfileTitle);

    public void Action_CustomiseBadge(int place) => StartCustomising(ProfileItemType.ProfileBadge, place);

    /// <summary>Leads back to all parts, with what is tried on.</summary>
    public void Action_ExitCustomisation() => EndCustomising(isKept: true);

    /// <summary>Leads back to all parts, and takes back what was tried on in this one.</summary>
    public void Action_CancelCustomisation() => EndCustomising(isKept: false);

    public void Action_ToggleHideLockedItems()
    {
        HideLockedItems.Value = !HideLockedItems;
        ShowItems();
    }

    /// <summary>Shows others what was chosen.</summary>
    public void Action_CopySelectionToLoadout()
    {
        if (!CanSave)
        {
            return;
        }
        ProfileLoadoutState before = m_equippedLoadout;
        m_equippedLoadout = Copy(m_pendingSaveLoadout);
        Refresh();
        PlayerProfileManager.SetSelectedProfileItems(m_equippedLoadout, isSaved =>
        {
            if (!isSaved)
            {
                m_equippedLoadout = before;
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
        m_itemList.OnSubmitted += SubmitItem;
        m_styleList.OnChosen += ChooseStyle;
        m_styleList.OnSubmitted += Action_ExitCustomisation;
    }

    protected override void OnEnable()
    {
        IsOpen.Value = true;
        ControlMapping.Subscribe(GameInput.Save, OnSavePressed, InputTrigger.Down);
        ControlMapping.Subscribe(GameInput.ToggleTooltip, OnHidePressed, InputTrigger.Down);
        Refresh();
        Highlight(default);                                                 // a badge may be there again that was taken off and not saved
        Content.Action_SetSelectedSceneObject(Card);
    }

    /// <summary>Marks the part whose card keys or the pointer are at.</summary>
    protected override void Update()
    {
        if (Customising)
        {
            return;
        }
        bool usesKeys = UIRuntimeConfiguration.Instance!.InputBridge.DoesInputTypeRequireSelection(ControlMapping.LastInputType);
        (ProfileItemType Type, int Badge) part = default;
        for (int i = 0; i < m_cards.Length; i++)
        {
            part = (usesKeys ? m_cards[i].IsSelected : m_cards[i].IsPointerInside) ? s_parts[i] : part;
        }
        Highlight(part);
    }

    protected override void OnDisable()
    {
        ControlMapping.Unsubscribe(GameInput.Save, OnSavePressed);
        ControlMapping.Unsubscribe(GameInput.ToggleTooltip, OnHidePressed);
        IsOpen.Value = false;
        TryLeaveItems(isKept: false);
    }

    private static IEnumerable<ProfileItem> ItemsOf(ProfileItemType kind) => kind switch
    {
        ProfileItemType.ProfilePattern => ProfilePatternDefinition.GetAll().OrderBy(one => one.SortOrder).Select(one => one.ProfileItem),
        ProfileItemType.ProfileFrame => ProfileFrameDefinition.GetAll().OrderBy(one => one.SortOrder).Select(one => one.ProfileItem),
        ProfileItemType.ProfileTitle => ProfileTitleDefinition.GetAll().OrderBy(one => one.SortOrder).Select(one => one.ProfileItem).Prepend((ProfileItem)0),
        _ => ProfileBadgeDefinition.GetAll().OrderBy(one => one.SortOrder).Select(one => one.ProfileItem).Prepend((ProfileItem)0),
    };

    private static (ProfileItem Item, int Style) Find(ProfileLoadoutState banner, (ProfileItemType Type, int Badge) part) => part.Type switch
    {
        ProfileItemType.ProfilePattern => (banner.Pattern, (int)banner.PatternColour),
        ProfileItemType.ProfileFrame => (banner.Frame, (int)banner.FrameColour),
        ProfileItemType.ProfileTitle => (banner.Title, 0),
        _ => (banner.Badges[part.Badge], (int)banner.BadgeTiers[part.Badge]),
    };

    private static bool IsLocked(ProfileItemType kind, (ProfileItem Item, int Style) thing) => kind == ProfileItemType.ProfileBadge
        ? PlayerProfileManager.IsBadgeTierLocked(thing.Item, (ProfileBadgeTier)thing.Style)
        : PlayerProfileManager.IsProfileItemLocked(thing.Item) || PlayerProfileManager.IsProfileItemLocked((ProfileItem)thing.Style);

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
        if (DialogSystem.Instance.Empty && !Customising)
        {
            Action_CopySelectionToLoadout();
        }
    }

    private void OnHidePressed(float value)
    {
        if (DialogSystem.Instance.Empty && Customising)
        {
            Action_ToggleHideLockedItems();
        }
    }

    /// <summary>The place for the title or for a badge may stay empty.</summary>
    private bool IsOffered(ProfileItem item) => !HideLockedItems || item == 0 || !PlayerProfileManager.IsProfileItemLocked(item);

    private void StartCustomising(ProfileItemType type, int badge = 0)
    {
        (CustomisingType.Value, m_customisingBadgeIndex) = (type, badge);
        Highlight(Part);
        m_lastUnlocked = Find(m_equippedLoadout, Part);
        Title.Value = StringTable.GetString(s_titles[Array.IndexOf(s_parts, Part)]);
        Customising.Value = true;
        ShowItems();
    }

    private void EndCustomising(bool isKept)
    {
        if (TryLeaveItems(isKept))
        {
            Highlight(default);
            Refresh();
            GuiPageContent.SetSelectedSceneObject(Card, forceSelection: true);
        }
    }

    /// <summary>False if the player is with no part of the banner.</summary>
    private bool TryLeaveItems(bool isKept)
    {
        if (!Customising)
        {
            return false;
        }
        PlayerProfileManager.MarkProfileItemsSeen(m_items);
        (m_pendingSaveLoadout, m_displayLoadout) = isKept ? (Copy(m_displayLoadout), m_displayLoadout) : (m_pendingSaveLoadout, Copy(m_pendingSaveLoadout));
        Customising.Value = false;
        return true;
    }

    /// <summary>Offers what there is for the part, and leads keys to what is on the banner. What is not offered any more comes off.</summary>
    private void ShowItems()
    {
        if (HideLockedItems && IsLocked(CustomisingType, Tried))
        {
            Tried = m_lastUnlocked;
        }
        FocusedIdentifier.Value = (int)Tried.Item;
        CurrentMenuAction.Value = StringTable.GetString(HideLockedItems ? "HINT_SHOW_LOCKED" : "HINT_HIDE_LOCKED");
        m_items = [.. ItemsOf(CustomisingType).Where(IsOffered)];
        Refresh();
        if (m_items.Length > 0)
        {
            Content.Action_SetSelectedSceneObject(m_itemList.FindChosen().OrNull() ?? m_itemList.GetButton(0));
        }
    }

    private void Highlight((ProfileItemType Type, int Badge) part)
    {
        if (part == (HighlightedType, HighlightedBadgeIndex))
        {
            return;
        }
        (HighlightedType.Value, HighlightedBadgeIndex.Value) = part;
        Transform? place = part.Type == 0 ? null : m_bannerView.Find(part.Type, part.Badge);
        m_mark.SceneObject.SetActive(place != null);
        if (place != null)
        {
            m_mark.SetParent(place, keepWorld: false);
            Vector2 margin = part.Type switch
            {
                ProfileItemType.ProfilePattern => new Vector2(-16),         // it lies within the frame
                ProfileItemType.ProfileTitle => new Vector2(16, 4),
                _ => new Vector2(8),
            };
            (m_mark.OffsetMin, m_mark.OffsetMax) = (-margin, margin);
        }
    }

    /// <summary>The colour stays; a badge comes in the tier in which it was there, or else in its first.</summary>
    private void ChooseItem(int place)
    {
        ProfileItem item = m_items[place];
        FocusedIdentifier.Value = (int)item;
        Tried = CustomisingType != ProfileItemType.ProfileBadge ? (item, Tried.Style) : item == Kept.Item ? Kept : (item, item == 0 ? 0 : (int)AllTiers.First().ProfileBadgeTier);
        Refresh();
    }

    /// <summary>Goes on to the colours or tiers, where there are any. On their own way down keys would try on something else.</summary>
    private void SubmitItem()
    {
        if (!HasStyles)
        {
            Action_ExitCustomisation();
        }
        else
        {
            FocusedIdentifier.Value = Tried.Style;
            ContextString.Value = DescribeContext();
            QXSelectableController.Instance.OrNull()?.SelectThis(m_styleList.FindChosen().OrNull() ?? m_styleList.GetButton(0));
        }
    }

    private void ChooseStyle(int place)
    {
        Tried = (Tried.Item, CustomisingType == ProfileItemType.ProfileBadge ? (int)Tiers[place].ProfileBadgeTier : (int)Colours[place].ProfileItem);
        FocusedIdentifier.Value = Tried.Style;
        Refresh();
    }

    private void Refresh()
    {
        m_bannerView.Refresh(new ViewPlayerProfileParameters(Player.PlayerName, Player.SelectedCharacter, m_displayLoadout));
        LoadoutChanged.Value = !m_displayLoadout.ToRecord().encode().SequenceEqual(m_equippedLoadout.ToRecord().encode());
        if (Customising)
        {
            m_lastUnlocked = IsLocked(CustomisingType, Tried) ? m_lastUnlocked : Tried;
            m_itemList.Show([.. m_items.Select(DescribeItem)]);
            ViewPlayerProfileOptionSlotParameters[] styles = DescribeStyles();
            m_styleList.Show(styles);
            m_styleList.Chain(above: m_itemList.FindChosen());
            (HasStyles.Value, CanSave.Value, ContextString.Value) = (styles.Length > 0, false, DescribeContext());
            return;
        }
        LoadoutLocked.Value = LoadoutChanged && PlayerProfileManager.IsLoadoutLocked(m_pendingSaveLoadout);
        CanSave.Value = LoadoutChanged && !LoadoutLocked;
        for (int i = 0; i < m_cards.Length; i++)
        {
            m_cards[i].GetComponent<ViewPlayerProfileOptionSlot>()!.Refresh(DescribePart(s_parts[i]));
        }
    }
}
