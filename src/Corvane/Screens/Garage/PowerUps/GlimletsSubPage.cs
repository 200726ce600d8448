using Corvane.Data.Cards;
using Corvane.Data.PowerUps;
using Corvane.Localisation;
using Corvane.Meta.Platform;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The power-ups in the garage: which there are, how far they have come, and which of them the boxes on the track hold.</summary>
public sealed class GlimletsSubPage : GarageSubPage<ViewGlimletState, Glimlet>
{
    private const string SortTypeKey = "currentGlimletSortType";

    private readonly ViewGlimletState m_glimletSelectedHighlight = null!;
    private readonly GarageStage m_stage = null!;
    private readonly TransitionVisualVariant m_detailsTransitionVariant = TransitionVisualVariant.CutoutDiagonal;
    private SortType m_currentSortType;

    private enum SortType { Level, Rarity, Max }

    /// <summary>By what the cards are sorted.</summary>
    public Bindable<string> CurrentSortType { get; } = new("");

    /// <summary>How many of all power-ups the player has.</summary>
    public Bindable<string> FoundString { get; } = new("");

    /// <summary>What the first action does: put the power-up in the set, or change its place there.</summary>
    public Bindable<string> SwitchLabel { get; } = new("");

    protected override IReadOnlyList<string> LoadoutLabels { get; } = ["LABEL_SET_OWN", "LABEL_RIVALS", "LABEL_SET_THIRD"];

    protected override IEnumerable<Glimlet> AllItems => GlimletDefinition.GetAll(definition => definition.IsGacha).Select(definition => definition.GlimletID);

    protected override IReadOnlyList<Glimlet> Loadout => [.. GlimletManager.Instance!.GetCachedGlimletSlots(LoadoutID).Select(slot => slot.Glimlet)];

    private GlimletLoadout LoadoutID => GlimletLoadoutDefinition.GetAll().First(set => set.Index == LoadoutIndex).LoadoutID;

    public override void OnShow(GuiPageParameters? parameters)
    {
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        AtHide(() => QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave));
        AtHide(() => ProcessManager.GetSystemSafe<ClientNotificationManager>()?.MarkCategorySeen(ClientNotificationCategory.NewGlimlets));
        base.OnShow(parameters);
    }

    /// <summary>Sorts the cards by something else, which is kept.</summary>
    public void Action_CycleSorting()
    {
        m_currentSortType = (SortType)(((int)m_currentSortType + 1) % (int)SortType.Max);
        Sort();
        QXPropertyStore.SaveImmediate();
    }

    protected override void SetUp(ViewGlimletState card, Glimlet item) => card.Refresh(new ViewGlimletDefinitionParameters(item) { GlimletLoadout = LoadoutID });

    protected override void Listen()
    {
        base.Listen();
        ViewGlimletState.OnShowDetails += ShowDetails;
        AtHide(() => ViewGlimletState.OnShowDetails -= ShowDetails);
    }

    protected override void Show(Glimlet item)
    {
        m_glimletSelectedHighlight.Refresh(new ViewGlimletDefinitionParameters(item));
        m_stage.Show(item);
        SwitchLabel.Value = StringTable.GetString(Loadout.Contains(item) ? "BUTTON_CHANGE_PLACE" : "BUTTON_PUT_IN_SET");
    }

    protected override string? GetNextStep(Glimlet item) => GlimletManager.GetGlimletState(item).IsUpgradable ? StringTable.GetString("BUTTON_UPGRADE") : null;

    protected override bool CanSwitchIn(Glimlet item) => PracticeLoan.CanJoin(item, LoadoutID);

    /// <summary>Another place changes nothing in a race.</summary>
    protected override bool SwitchesFirst(Glimlet item) => !Loadout.Contains(item);

    /// <summary>Two of the set change places, so each has to fit where the other was.</summary>
    protected override bool CanTake(int slot) => Fits(slot, Current) && (PlaceOf(Current) is not { } own || Fits(own, Loadout[slot]));

    protected override void Switch(int slot, Glimlet item)
    {
        if (PlaceOf(item) is { } own)
        {
            GlimletManager.Instance!.UpdateGlimletCache(LoadoutID, own, Loadout[slot]);
        }
        GlimletManager.Instance!.UpdateGlimletCache(LoadoutID, slot, item);
    }

    protected override void Save(Action<bool> callback) => GlimletManager.Instance!.UpdateGlimletLoadouts(callback);

    protected override void Restore() => GlimletManager.Instance!.RestoreCachedLoadouts();

    /// <summary>The page rests beneath until the player has chosen.</summary>
    protected override void AskForPlace()
    {
        ParentPage.SetCovered(true);
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.power_up_swap, new GlimletSwapOverlayParameters(Slots, Current, LoadoutName, LoadoutIndex, Take, Action_EndSwitching));
    }

    protected override void StopAsking()
    {
        OverlaySystem.Instance.HidePage(OverlayPageIdentifier.power_up_swap);
        ParentPage.SetCovered(false);
    }

    protected override void Refresh()
    {
        base.Refresh();
        Sort();
        m_stage.SetGlimletVisible(!IsSwitching);
        FoundString.Value = StringTable.GetString(Strings.LABEL_GARAGE_UNLOCKED, Cards.Count(card => card.ViewedGlimletState.IsUnlocked), Cards.Count);
    }

    protected override void ShowDetails(ViewGlimletState card) => Open(m_detailsTransitionVariant, MenuPageIdentifier.glimlet_info_page, new UpgradeGlimletDialogParameters(card.Glimlet));

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile) => m_currentSortType = (SortType)Math.Clamp(properties.AsInt(SortTypeKey), 0, (int)SortType.Max - 1);

    private void OnPropertyStoreSave(QXPropertyList properties) => properties.AddProperty(SortTypeKey, (int)m_currentSortType);

    private void Sort()
    {
        CurrentSortType.Value = StringTable.GetString(m_currentSortType == SortType.Level ? Strings.LABEL_SORT_LEVEL : Strings.LABEL_SORT_RARITY);
        int place = 0;
        foreach (ViewGlimletState card in m_currentSortType == SortType.Level
            ? Cards.OrderBy(LevelOf).ThenBy(RarityOf)
            : Cards.OrderBy(RarityOf).ThenBy(LevelOf))
        {
            card.Transform.SiblingIndex = place++;
        }
    }

    /// <summary>Where a power-up lies in the set; null for one that does not.</summary>
    private int? PlaceOf(Glimlet item) => Loadout.Index().Where(place => place.Item == item).Select(place => (int?)place.Index).FirstOrDefault();

    private bool Fits(int slot, Glimlet item) => GlimletManager.Instance!.CanTake(LoadoutID, slot, item);

    /// <summary>What is still locked has no level yet, and comes after all that have one.</summary>
    private static int LevelOf(ViewGlimletState card) => card.ViewedGlimletState.IsUnlocked ? card.ViewedGlimletState.Glimlet.Level : int.MaxValue;

    private static int RarityOf(ViewGlimletState card) => RarityDefinition.Get(GlimletDefinition.Get(card.Glimlet)!.Rarity)?.Order ?? 0;
}
