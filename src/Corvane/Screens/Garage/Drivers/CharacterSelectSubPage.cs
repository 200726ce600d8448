using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Meta.Platform;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The drivers in the garage: who they are, what they are good at, and who is in the team.</summary>
public sealed class CharacterSelectSubPage : GarageSubPage<ViewCharacterState, Characters>
{
    private readonly ViewCharacterState m_characterSelectedHighlight = null!;
    private readonly GarageStage m_stage = null!;
    private readonly TransitionVisualVariant m_detailsTransitionVariant = TransitionVisualVariant.CutoutDiagonal;
    private readonly TransitionVisualVariant m_garageTransitionVariant = TransitionVisualVariant.CutoutHorizontal;

    /// <summary>A mark for each place of the team.</summary>
    private readonly ViewCharacterSynergy[] m_synergyViews = [];
    private readonly PlaceHint m_placeHint = null!;
    private bool m_isSoloMode;
    private int m_target;

    /// <summary>Whose place is to be taken while the player looks for who comes.</summary>
    private int m_leaving;

    /// <summary>The player has said who leaves the team, and looks for who comes.</summary>
    public Bindable<bool> IsSwapping { get; } = new();

    /// <summary>Who leaves.</summary>
    public Bindable<string> LeavingText { get; } = new("");

    /// <summary>The driver on the stage can come.</summary>
    public Bindable<bool> CanComeIn { get; } = new();

    protected override bool IsSwappingOut => IsSwapping;

    /// <summary>The synergy team that most of the drivers belong to, with their number; empty when there is none.</summary>
    public Bindable<string> SynergyText { get; } = new("");

    public Bindable<Sprite?> SynergySign { get; } = new();

    public Bindable<bool> HasSynergy { get; } = new();

    /// <summary>What the first action does: let the driver join, or change its place.</summary>
    public Bindable<string> SwitchLabel { get; } = new("");

    /// <summary>How many of all drivers the player has.</summary>
    public Bindable<string> FoundString { get; } = new("");

    protected override IReadOnlyList<string> LoadoutLabels { get; } = ["LABEL_TEAM_OWN", "LABEL_RIVALS", "LABEL_TEAM_THIRD"];

    protected override IEnumerable<Characters> AllItems => CharactersManager.Instance!.ClientVisibleCharacterIDs.OrderBy(driver => CharacterDefinition.Get(driver)!.GetSortOrder);

    protected override IReadOnlyList<Characters> Loadout => [.. CharactersManager.Instance!.GetCachedCharacterSlots(LoadoutID).Select(slot => slot.Character)];

    private CharacterLoadout LoadoutID => CharacterLoadoutDefinition.GetAll().First(team => team.Index == LoadoutIndex).LoadoutID;

    public override void OnShow(GuiPageParameters? parameters)
    {
        m_isSoloMode = parameters is DynamicGaragePageLoadParameters { IsSoloMode: true };
        AtHide(() => ProcessManager.GetSystemSafe<ClientNotificationManager>()?.MarkCategorySeen(ClientNotificationCategory.NewDrivers));
        base.OnShow(parameters);
    }

    /// <summary>Gives the driver on the stage the place that the hint points at.</summary>
    public void Action_Swap() => Take(m_target);

    /// <summary>The driver on the stage comes in place of the one who leaves.</summary>
    public void Action_SwitchIn()
    {
        if (IsSwapping && CanComeIn)
        {
            Switch(m_leaving, Current);
            Action_EndSwapping();
            Keep(m_leaving);
        }
    }

    /// <summary>Nobody leaves any more.</summary>
    public void Action_EndSwapping()
    {
        IsSwapping.Value = false;
        Mark(-1);
        Refresh();
        ShowCurrent();
    }

    protected override void TakeIn() => Action_SwitchIn();

    protected override void SetUp(ViewCharacterState card, Characters item)
    {
        var shown = new ViewCharacterDefinitionParameters(item) { Loadout = LoadoutID };
        if (card.GetComponent<ViewSwitchingCharacter>() is { } choice)
        {
            choice.Refresh(new ViewSwitchingCharacterParameters(shown, Slots) { SwitchingCharacter = IsSwapping ? Loadout[m_leaving] : 0 });
        }
        else
        {
            card.Refresh(shown);
        }
    }

    protected override bool CanSwitchIn(Characters item) => PracticeLoan.CanJoin(item, LoadoutID);

    protected override string? GetNextStep(Characters item) =>
        CharactersManager.GetCharacterState(item) is { IsRankable: true } driver ? StringTable.GetString("LABEL_RANK", driver.Rank.Number + 1) : null;

    protected override void Listen()
    {
        base.Listen();
        ViewCharacterState.OnShowDetails += ShowDetails;
        ViewCharacterState.OnShowGarage += ShowGarage;
        ViewCharacterState.OnSwitchOutSelected += OnStartSwitching;
        CharactersManager.OnCharacterRankUpComplete += OnRankTaken;
        CarPartsManager.OnCharacterCarPartsUpdated += OnCarPartsUpdated;
        AtHide(() =>
        {
            ViewCharacterState.OnShowDetails -= ShowDetails;
            ViewCharacterState.OnShowGarage -= ShowGarage;
            ViewCharacterState.OnSwitchOutSelected -= OnStartSwitching;
            CharactersManager.OnCharacterRankUpComplete -= OnRankTaken;
            CarPartsManager.OnCharacterCarPartsUpdated -= OnCarPartsUpdated;
        });
        AtHide(() =>
        {
            if (IsSwapping)
            {
                IsSwapping.Value = false;
                Mark(-1);
            }
        });
    }

    protected override void Show(Characters item)
    {
        m_characterSelectedHighlight.Refresh(new ViewCharacterDefinitionParameters(item) { Loadout = LoadoutID, SynergyLevel = GetSynergyOf(item) });
        m_stage.Show(item);
        SwitchLabel.Value = StringTable.GetString(Loadout.Contains(item) ? "BUTTON_CHANGE_PLACE" : "BUTTON_ADD_TO_TEAM");
        CanComeIn.Value = CanSwitchIn(item) && item != Loadout[m_leaving];
        if (IsSwapping)
        {
            ShowSynergyWith(item, m_leaving);
        }
        if (Cards.Find(card => card.Item == item) is { } selected)
        {
            Cards.ForEach(card => card.GetComponent<ViewSwitchingCharacter>()!.UpdateSelectedCharacter(selected));
        }
    }

    protected override void Switch(int slot, Characters item)
    {
        bool havePlacesChanged = CharactersManager.Instance!.SwitchCharacterCache(LoadoutID, Loadout[slot], item);
        if (havePlacesChanged && Language.GetLanguage() is Languages.EnglishUS or Languages.EnglishUK or Languages.EnglishAus)
        {
            UISoundEffectManager.Instance.OrNull()?.PlayAudioClipWithSemitoneOffset(CharacterDefinition.Get(item)?.SwitchedInAudioClipENG, 0);
        }
    }

    protected override void Save(Action<bool> callback) => CharactersManager.Instance!.UpdateCharacterLoadouts(callback);

    protected override void Restore() => CharactersManager.Instance!.RestoreCachedLoadouts();

    protected override void AskForPlace()
    {
        int own = CharactersManager.Instance!.GetCachedCharacterSlotIndex(LoadoutID, Current);     // where a variant of the driver sits
        int first = own >= 0 && Slots[own].Button.Interactable ? own : Math.Max(0, Slots.ToList().FindIndex(slot => slot.Button.Interactable));
        OnPlaceReached(first);
        Select(Slots[first].Button);
    }

    protected override void StopAsking() => Mark(-1);

    /// <summary>The team's synergy shows what it would be.</summary>
    protected override void OnPlaceReached(int slot)
    {
        Mark(slot);
        (Characters leaving, Characters joining) = (Slots[slot].Item, Current);
        int own = CharactersManager.Instance!.GetCachedCharacterSlotIndex(LoadoutID, joining);
        ShowSynergyWith(joining, slot);
        string change = own >= 0 && own != slot ? "LABEL_CHANGES_PLACE" : "LABEL_LEAVES_TEAM";
        m_placeHint.PointAt(Slots[slot].RectTransform, StringTable.GetString(change, CharacterDefinition.Get(leaving)!.Name));
    }

    protected override void Refresh()
    {
        base.Refresh();
        ShowSynergy(Loadout);
        FoundString.Value = StringTable.GetString(Strings.LABEL_GARAGE_UNLOCKED, Cards.Count(card => !CharactersManager.GetCharacterState(card.Character).IsLocked), Cards.Count);
    }

    /// <summary>A slow server may answer only now what the results have asked for.</summary>
    private void OnRankTaken()
    {
        Refresh();
        ShowCurrent();
    }

    /// <summary>The same for a kart that was saved on the way here.</summary>
    private void OnCarPartsUpdated(Characters driver)
    {
        if (driver == Current)
        {
            ShowCurrent();
        }
    }

    /// <summary>A place of the team is to be taken by somebody else.</summary>
    private void OnStartSwitching(ViewCharacterState card)
    {
        if (IsSwitching || Slots.ToList().IndexOf(card) is not (>= 0 and int slot))
        {
            return;
        }
        (m_leaving, IsSwapping.Value) = (slot, true);
        LeavingText.Value = StringTable.GetString("LABEL_WHO_COMES", CharacterDefinition.Get(card.Item)!.Name);
        Refresh();
        Mark(slot);
        ShowCurrent();
    }

    /// <summary>What the team's synergy would be if a driver took a place; who is in the team already changes places.</summary>
    private void ShowSynergyWith(Characters joining, int slot)
    {
        int own = CharactersManager.Instance!.GetCachedCharacterSlotIndex(LoadoutID, joining);
        ShowSynergy([.. Loadout.Select((driver, i) => i == slot ? joining : i == own ? Loadout[slot] : driver)]);
    }

    private void Mark(int slot)
    {
        m_target = slot;
        for (int i = 0; i < Slots.Count; i++)
        {
            Slots[i].Selected.Value = i == slot;
        }
    }

    protected override void ShowDetails(ViewCharacterState card) => Open(m_detailsTransitionVariant, MenuPageIdentifier.team_info, new DriverInfoPageParameters(card.Character));

    private void ShowGarage(ViewCharacterState card)
    {
        Open(m_garageTransitionVariant, MenuPageIdentifier.car_parts, new CarPartsSelectParameters(card.Character));
        RoutineUtils.RunRoutine(CarPartPictures.TakeAhead(CarPartsSelectPage.GetParts(card.Character), card.Character));       // outlives this page
    }

    private CharactersManager.SynergyLevel GetSynergyOf(Characters driver) => CharactersManager.GetSynergyOf(driver, m_isSoloMode ? [] : Loadout);

    private void ShowSynergy(IReadOnlyList<Characters> drivers)
    {
        for (int i = 0; i < m_synergyViews.Length; i++)
        {
            m_synergyViews[i].Refresh(new ViewCharacterSynergyParameters(drivers[i], m_isSoloMode ? [] : drivers));
        }
        (SynergyText.Value, SynergySign.Value) = ViewCharacterLoadout.DescribeSynergy(m_isSoloMode ? [] : drivers);
        HasSynergy.Value = SynergyText.Value.Length > 0;
    }
}
