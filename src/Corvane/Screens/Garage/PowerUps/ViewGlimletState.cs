using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data.Cards;
using Corvane.Input.Mapping;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A power-up as the player has it: how far it has come, whether it is new, and its place in the set.</summary>
public sealed class ViewGlimletState : ViewGlimletDefinition, IRosterCard<ViewGlimletState, Glimlet>
{
    private static readonly Colour s_notWon = Colour.Parse("#0C2C36");

    private readonly ViewGlimletCard? m_viewGlimletCard;
    private readonly ViewGlimletSlot? m_slotView;

    /// <summary>Where the cap goes; none where the card has no room for it.</summary>
    private readonly Transform? m_glimletCapRoot;
    private readonly bool m_useLargeCap;
    private ViewGlimletCap? m_cap;
    private Rarities m_capRarity;

    /// <summary>The player wants to look at a power-up.</summary>
    public static FastAction<ViewGlimletState>? OnNavigated { get; set; }

    /// <summary>The power-up is to find a place in a set.</summary>
    public static FastAction<ViewGlimletState>? OnStartSwitching { get; set; }

    public static FastAction<ViewGlimletState>? OnShowDetails { get; set; }

    static FastAction<ViewGlimletState>? IRosterCard<ViewGlimletState, Glimlet>.OnChosen
    {
        get => OnStartSwitching;
        set => OnStartSwitching = value;
    }

    public Bindable<bool> Assigned { get; } = new();

    /// <summary>Whether the page has marked the card.</summary>
    public Bindable<bool> Selected { get; } = new();

    /// <summary>The frame of its rarity, or that of all power-ups at their highest level, as long as the page has not marked the card.</summary>
    public Bindable<Sprite?> Frame { get; } = new();

    public Bindable<Sprite?> SelectedFrame { get; } = new();

    public Bindable<bool> Unlocked { get; } = new();

    /// <summary>Leaves only the shape of a power-up that the player has not won.</summary>
    public Bindable<Colour> PictureColour { get; } = new(Colour.White);

    /// <summary>The player has fired it.</summary>
    public Bindable<bool> IsUsed { get; } = new();

    /// <summary>The player has won it and not taken it along yet.</summary>
    public Bindable<bool> IsNewAndUnassigned { get; } = new();

    /// <summary>How many cards the next level still takes.</summary>
    public Bindable<int> CardsToUpgrade { get; } = new();

    /// <summary>The rarest power-ups that its place in the set could hold; common for a power-up without a place.</summary>
    public Bindable<Rarities> SlotRarity { get; } = new(Rarities.Common);

    public GlimletState ViewedGlimletState => GlimletManager.GetGlimletState(Glimlet);

    public Glimlet Item => Glimlet;

    public QXButton Button => GetComponent<QXButton>()!;

    /// <summary>A click only shows the power-up; keys and gamepad, which have shown it on their way, go on at once.</summary>
    public void Action_Select()
    {
        if (ControlMapping.LastInputType is InputType.Mouse or InputType.Touch)
        {
            OnNavigated.Invoke(this);
        }
        else
        {
            Action_StartingSwitching();
        }
    }

    /// <summary>Does what the first button of the page would do with the power-up. One that has still to be won says so.</summary>
    public void Action_StartingSwitching()
    {
        if (PracticeLoan.CanJoin(Glimlet, ((ViewGlimletDefinitionParameters)ViewParameters!).GlimletLoadout))
        {
            OnStartSwitching.Invoke(this);
        }
        else
        {
            FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString(Strings.BODY_FEEDBACK_GENERAL_USE_GLIMLET_LOCKED), pushMessageToFront: true);
        }
    }

    public void Action_ShowDetailDialog() => OnShowDetails.Invoke(this);

    protected override void OnSetup(ViewGlimletDefinitionParameters parameters)
    {
        base.OnSetup(parameters);
        GlimletState state = ViewedGlimletState;
        GlimletSlot place = GlimletManager.Instance!.GetGlimletSlotForGlimlet(parameters.Glimlet, parameters.GlimletLoadout == 0 ? null : parameters.GlimletLoadout);
        (Assigned.Value, Unlocked.Value, IsUsed.Value) = (place != 0, state.IsUnlocked, state.UseCount > 0);
        GlimletAndSlotRarityDataLookup? looks = GlimletAndSlotRarityDataLookup.Get(state.GlimletDefinition?.Rarity ?? 0);
        // an older server knows no frames
        Frame.Value = (state.IsMaxLevel ? looks?.MaxFrameImageSprite : looks?.FrameImageSprite).OrNull() ?? Engine.Resources.Load<Sprite>("card");
        SelectedFrame.Value = looks?.SelectedFrameImageSprite.OrNull() ?? Engine.Resources.Load<Sprite>("frame_select");
        PictureColour.Value = Unlocked ? Colour.White : s_notWon;
        IsNewAndUnassigned.Value = Unlocked && !IsUsed && !Assigned && !RESTClient.IsOffline;
        CardsToUpgrade.Value = state.CardsRequiredForLevel - state.Glimlet.Amount;
        SlotRarity.Value = GlimletSlotRarityLookup.Get(place)?.GetSlotRarity(PlayerDataManager.GetPlayerLevel()) ?? Rarities.Common;
        m_slotView.OrNull()?.Refresh(new ViewGlimletSlotParameters(SlotRarity));
        GetComponent<ElementIdentifier>().OrNull()?.SetID(Assigned ? "AssignedGlimlet" : IsNewAndUnassigned ? "NewAndUnassignedGlimlet" : Unlocked ? "UnlockedGlimlet" : "LockedGlimlet");
        bool isRivals = m_slotView != null && parameters.GlimletLoadout == GlimletManager.PracticeRivalLoadout;
        m_viewGlimletCard.OrNull()?.Refresh(new ViewGlimletCardParameters(state, parameters.GlimletLevelOverride) { IsRivals = isRivals });
        if (m_glimletCapRoot != null)
        {
            SetUpGlimletCap(m_glimletCapRoot, state.GlimletDefinition?.Rarity ?? 0, looks);
        }
    }

    private void SetUpGlimletCap(Transform root, Rarities rarity, GlimletAndSlotRarityDataLookup? looks)
    {
        if (m_capRarity != rarity)
        {
            m_capRarity = rarity;
            Destroy(m_cap.OrNull()?.SceneObject);
            // an older server names no caps
            SceneObject cap = (m_useLargeCap ? looks?.LargeGlimletCapTemplate : looks?.GlimletCapTemplate).OrNull() ?? Engine.Resources.Load<SceneObject>("power_up_cap")!;
            m_cap = Instantiate(cap, root).GetComponent<ViewGlimletCap>();
        }
        ShowCap();
        Selected.AddListener(ShowCap);
        AtShutdown(() => Selected.RemoveListener(ShowCap));
    }

    private void ShowCap() =>
        m_cap!.Refresh(new ViewGlimletCapParameters { Rarity = m_capRarity, IsLit = Selected || Assigned, IsActivated = Assigned && SlotRarity == m_capRarity });
}
