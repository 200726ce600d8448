using Corvane.Data.Cards;
using Corvane.Data.Drivers;
using Corvane.Input.Mapping;
using Corvane.Localisation;
using Corvane.Meta.Platform;
using Corvane.Meta.Roster;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Dresses a kart: what is chosen is on it at once, and stays when it is saved.</summary>
public sealed class CarPartsSelectPage : GuiPageContent<CarPartsSelectParameters>
{
    private const string ShowDetailsSaveKey = "showGarageDetails";

    private static readonly CarPartType[] s_listOrder = [CarPartType.Front, CarPartType.Rear, CarPartType.Wheels];
    private static readonly string[] s_listTitles = ["LABEL_KART_FRONT", "LABEL_KART_REAR", "LABEL_KART_WHEELS"];

    private readonly ViewSlotCarPart m_carPartListEntryTemplate = null!;

    /// <summary>The lists, in their order.</summary>
    private readonly ViewSlotList[] m_carPartLists = [];
    private readonly TuneUpCardView[] m_statViews = [];
    private readonly ViewSlotCarPart m_focusedCarPartView = null!;
    private readonly GarageStage m_stage = null!;
    private readonly CarPartPodiumRotations m_carPartRotations = null!;

    /// <summary>What the kart wears in races, and what is tried on.</summary>
    private Dictionary<CarPartType, CarPart> m_equippedParts = [];
    private Dictionary<CarPartType, CarPart> m_assignedParts = [];
    private Characters m_character;

    /// <summary>The list that the player uses.</summary>
    private CarPartType m_shownType;

    /// <summary>The parts that the page shows.</summary>
    public static IReadOnlyList<CarPartDefinition> GetParts(Characters character) => [.. s_listOrder.SelectMany(type => CarPartsManager.GetVisibleCarParts(character, type))];

    public Bindable<string> Title { get; } = new("");

    /// <summary>Below the title: whether some of the parts are new.</summary>
    public Bindable<string> SubtitleText { get; } = new("");

    /// <summary>Which of how many parts for its place is on show.</summary>
    public Bindable<string> Place { get; } = new("");

    /// <summary>All lists stand side by side, and what the parts do is told, too. Otherwise there is one list at a time, and the kart is seen from nearer.</summary>
    public Bindable<bool> ShowAllLists { get; } = new(true);

    /// <summary>What the key that changes this leads to.</summary>
    public Bindable<string> MenuAction { get; } = new("");

    /// <summary>The part on show is the player's; others are only tried on.</summary>
    public Bindable<bool> CanWear { get; } = new(true);

    /// <summary>How the player comes by the part, or by the driver whose kart it is, or that another part keeps the kart from being saved.</summary>
    public Bindable<string> LockedText { get; } = new("");

    /// <summary>The kart wears something else than in races.</summary>
    public Bindable<bool> LoadoutChanged { get; } = new();

    /// <summary>Some of that is only tried on: none of it can be kept before that comes off.</summary>
    public Bindable<bool> LoadoutLocked { get; } = new();

    public bool CanSave => LoadoutChanged && !LoadoutLocked;

    /// <summary>The kart wears what it had in the beginning.</summary>
    public Bindable<bool> LoadoutMatchesInitial { get; } = new();

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        m_stage.Karts.Unload();
        base.OnHide(parameters, reason);
    }

    public override void OnBack()
    {
        if (!LoadoutChanged || !LoadoutLocked)
        {
            CloseOrSave(LoadoutChanged, Action_Save);
            return;
        }
        Dialogs.Ask(new DialogGeneralInformationParameters
        {
            m_title = StringTable.GetString(Strings.BODY_PROMPT_LOSE_SELECTION),
            m_positiveButtonLabel = StringTable.GetString("BUTTON_OK"),
            m_negativeButtonLabel = StringTable.GetString("BUTTON_CANCEL"),
            m_confirmationCallback = ParentPage.Close,
            m_startsAtNegativeButton = true,
            m_closeButtonEnabled = false,
        });
    }

    /// <summary>Gives the kart for good what it wears now.</summary>
    public void Action_Save()
    {
        if (!CanSave)
        {
            return;
        }
        (Characters character, Dictionary<CarPartType, CarPart> before) = (m_character, m_equippedParts);
        m_equippedParts = new(m_assignedParts);
        Refresh();
        CarPartsManager.SetSelectedCarParts(character, m_equippedParts, isSaved =>
        {
            if (!isSaved)
            {
                FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString("LABEL_CHOICE_NOT_SAVED"), pushMessageToFront: true);
                if (this != null && IsActiveAndEnabled && character == m_character)
                {
                    m_equippedParts = before;
                    Assign(before);
                }
            }
        });
    }

    /// <summary>Tells more, or less, which is kept.</summary>
    public void Action_ToggleDetails()
    {
        ShowAllLists.Value = !ShowAllLists;
        ShowLists();
        Refresh();
        QXEventDispatch.GenerateEvent(EventNames.CarPartDetailsToggled, ShowAllLists.Value);
        QXPropertyStore.SaveDelayed();
    }

    /// <summary>Asks, and gives the kart the parts that it had in the beginning.</summary>
    public void Action_ResetToInitialParts()
    {
        if (LoadoutMatchesInitial)
        {
            return;
        }
        Dialogs.Ask(new DialogGeneralInformationParameters
        {
            m_title = StringTable.GetString(Strings.BODY_PROMPT_RESET_SELECTION),
            m_positiveButtonLabel = StringTable.GetString(Strings.BUTTON_RESET_CAR),
            m_negativeButtonLabel = StringTable.GetString(Strings.BUTTON_NO),
            m_confirmationCallback = () =>
            {
                Assign(CarPartsManager.CompleteCarParts(m_character, new Dictionary<CarPartType, CarPart>()));
                Action_Save();
            },
            m_closeButtonEnabled = false,
        });
    }

    protected override void OnShow(CarPartsSelectParameters parameters)
    {
        m_character = parameters.Character;
        Title.Value = StringTable.GetString("TITLE_KART_OF", CharacterDefinition.Get(m_character)!.Name);
        m_equippedParts = new(CarPartsManager.CompleteCarParts(m_character, CharactersManager.GetCharacterState(m_character).CarParts));
        m_assignedParts = new(m_equippedParts);
        m_stage.Show(m_character);
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        AtHide(() => QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave));
        Listen();
        SetUpLists();
        ClientNotificationManager.OnNotificationsChanged += ShowNews;       // after the lists, which count them
        AtHide(() => ClientNotificationManager.OnNotificationsChanged -= ShowNews);
        ShowNews();
        SwitchListToCarPartType(s_listOrder[0]);
    }

    private void ShowNews() => SubtitleText.Value =
        StringTable.GetString(Array.Exists(m_carPartLists, list => list.UnreadNotifications) ? Strings.SUBTITLE_CAR_PARTS_UNREAD : Strings.SUBTITLE_CAR_PARTS_GENERIC);

    private void Listen()
    {
        Hear(GameInput.TabNext, () => SwitchList(1));
        Hear(GameInput.TabPrevious, () => SwitchList(-1));

        // keys cannot go to the buttons without trying on what lies between
        Hear(GameInput.Save, Action_Save);
        Hear(GameInput.Reset, Action_ResetToInitialParts);
        Hear(GameInput.ToggleTooltip, Action_ToggleDetails);
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        ShowAllLists.Value = properties.AsBool(ShowDetailsSaveKey);
        QXEventDispatch.GenerateEvent(EventNames.CarPartDetailsToggled, ShowAllLists.Value);
    }

    private void OnPropertyStoreSave(QXPropertyList properties) => properties.AddProperty(ShowDetailsSaveKey, ShowAllLists.Value);

    private void SetUpLists()
    {
        for (int i = 0; i < m_carPartLists.Length; i++)
        {
            (ViewSlotList list, CarPartType type) = (m_carPartLists[i], s_listOrder[i]);
            IReadOnlyList<CarPartDefinition> parts = CarPartsManager.GetVisibleCarParts(m_character, type);
            list.Slots.SetUp(m_carPartListEntryTemplate, [.. parts.Select((part, place) => new ViewSlotCarPartParameters(part.CarPart, m_character)
            {
                Index = place + 1,
                Total = parts.Count,
                Picture = CarPartPictures.Get(part, m_character),
            })]);
            list.Slots.ScrollToSlot((int)m_assignedParts[type]);
            list.Refresh(new ViewSlotListParameters(StringTable.GetStringID(s_listTitles[i]), ClientNotificationCategory.NewCarParts)
            {
                NotificationFilter = part => CarPartDefinition.Get((CarPart)part) is { } definition && definition.CarPartType == type && definition.Fits(m_character),
            });
            void Show() => SwitchListToCarPartType(type);
            list.OnSelected += Show;
            list.Slots.OnSlotNavigated += OnCarPartNavigated;
            list.Slots.OnSlotFocused += OnCarPartFocused;
            AtHide(() =>
            {
                list.OnSelected -= Show;
                list.Slots.OnSlotNavigated -= OnCarPartNavigated;
                list.Slots.OnSlotFocused -= OnCarPartFocused;
                list.Shutdown();
            });
        }
    }

    /// <summary>Does something at a press while the page is shown and no dialog lies over it.</summary>
    private void Hear(GameInput input, Action action)
    {
        ControlMapping.Subscribe(input, Press, InputTrigger.Down);
        AtHide(() => ControlMapping.Unsubscribe(input, Press));

        void Press(float value)
        {
            if (DialogSystem.Instance.Empty)
            {
                action();
            }
        }
    }

    private static void PlayTick() => QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.CarPartTick);

    private void SwitchList(int step)
    {
        PlayTick();
        SwitchListToCarPartType(s_listOrder[(Array.IndexOf(s_listOrder, m_shownType) + step + s_listOrder.Length) % s_listOrder.Length]);
    }

    /// <summary>Leads to a list, and the keys to what the kart wears of it.</summary>
    private void SwitchListToCarPartType(CarPartType type)
    {
        ShowPart(m_assignedParts[type]);
        if (QXSelectableController.Instance is { } keys)
        {
            m_carPartLists[Array.IndexOf(s_listOrder, type)].Slots.SelectSlot((int)m_assignedParts[type], keys);
        }
    }

    /// <summary>The player has come to a part, which the kart may wear already.</summary>
    private void OnCarPartFocused(int part)
    {
        ProcessManager.GetSystem<ClientNotificationManager>()?.MarkNotificationsOfCategorySeen(ClientNotificationCategory.NewCarParts, [part]);
        if (CarPartDefinition.Get((CarPart)part)!.CarPartType != m_shownType)
        {
            ShowPart((CarPart)part);
        }
    }

    /// <summary>Puts a part on the kart and turns it to where the part is seen.</summary>
    private void OnCarPartNavigated(int part)
    {
        PlayTick();
        m_assignedParts[CarPartDefinition.Get((CarPart)part)!.CarPartType] = (CarPart)part;
        m_stage.Karts.RefreshParts(m_assignedParts);
        ShowPart((CarPart)part);
        OnCarPartFocused(part);
    }

    private void Assign(IReadOnlyDictionary<CarPartType, CarPart> parts)
    {
        m_assignedParts = new(parts);
        m_stage.Karts.RefreshParts(m_assignedParts);
        Refresh();
        for (int i = 0; i < m_carPartLists.Length; i++)
        {
            m_carPartLists[i].Slots.ScrollToSlot((int)m_assignedParts[s_listOrder[i]]);
        }
    }

    private void ShowPart(CarPart part)
    {
        CarPartDefinition definition = CarPartDefinition.Get(part)!;
        m_shownType = definition.CarPartType;
        m_stage.Karts.SetRotation(m_carPartRotations.GetRotationForPart(definition), instant: false);
        m_stage.Karts.HighlightParts(part);
        ShowLists();
        Refresh();
    }

    private void ShowLists()
    {
        for (int i = 0; i < m_carPartLists.Length; i++)
        {
            m_carPartLists[i].SetActive(ShowAllLists || s_listOrder[i] == m_shownType);
            m_carPartLists[i].SetSelected(s_listOrder[i] == m_shownType);
        }
    }

    private void Refresh()
    {
        LoadoutChanged.Value = s_listOrder.Any(type => m_assignedParts.GetValueOrDefault(type) != m_equippedParts.GetValueOrDefault(type));
        LoadoutLocked.Value = m_assignedParts.Values.Any(part => !PracticeLoan.CanWear(m_character, part));
        LoadoutMatchesInitial.Value = CarPartsManager.GetInitialCarPartsForCharacter(m_character).All(part => m_assignedParts.GetValueOrDefault(part.CarPartType) == part.CarPart);
        CarPart assigned = m_assignedParts[m_shownType];
        CanWear.Value = PracticeLoan.CanWear(m_character, assigned);
        LockedText.Value = CharactersManager.GetCharacterState(m_character).IsLocked
            ? CharacterDefinition.Get(m_character)!.LockedDescription : StringTable.GetString(CanWear ? "LABEL_KART_LOCKED_ELSEWHERE" : "LOCKED_KART_PART");
        m_focusedCarPartView.Refresh(new ViewSlotCarPartParameters(assigned, m_character));
        Strings menuAction = ShowAllLists ? Strings.LABEL_CAR : Strings.LABEL_DETAILS;
        MenuAction.Value = StringTable.GetString(menuAction);
        for (int i = 0; i < m_carPartLists.Length; i++)
        {
            int worn = (int)m_assignedParts[s_listOrder[i]];
            m_carPartLists[i].Slots.Refresh(worn, worn, (int)m_equippedParts[s_listOrder[i]], menuAction);
        }
        SlotsListAdapter slots = m_carPartLists[Array.IndexOf(s_listOrder, m_shownType)].Slots;
        Place.Value = StringTable.GetString(Strings.LABEL_X_OF_Y, slots.GetItemIndex((int)assigned) + 1, slots.Items.Count);
        for (int i = 0; i < m_statViews.Length; i++)
        {
            m_statViews[i].Refresh(new TuneUpCardViewParameters(TuneUpCardView.Kinds[i])
                .AddBaseStatModifier(new StatModifierCharacter(CharacterDefinition.Get(m_character)!), includeInTotal: true)
                .AddBaseStatModifier(new CarPartsStatModifier(m_equippedParts), includeInTotal: false)
                .AddBoostedStatModifier(new CarPartsStatModifier(m_assignedParts)));
        }
    }
}
