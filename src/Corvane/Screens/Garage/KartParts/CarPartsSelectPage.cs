using Corvane.Data.Cards;
using Corvane.Data.Drivers;
using Corvane.Input.Mapping;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Dresses a kart: what is chosen is on it at once, and stays when it is saved.</summary>
public sealed class CarPartsSelectPage : GuiPageContent<CarPartsSelectParameters>
{
    private const string ShowDetailsSaveKey = "showGarageDetails";

    private static readonly CarPartType[] s_listOrder = [CarPartType.Front, CarPartType.Rear, CarPartType.Wheels];
    private static readonly string[] s_listTitles = ["LABEL_KART_FRONT", "LABEL_KART_REAR", "LABEL_KART_WHEELS"];

    private readonly Transform m_gridContainer = null!;
    private readonly string m_carPartListEntryTemplate = "";

    /// <summary>The heads of the lists, in their order.</summary>
    private readonly ViewSlotList[] m_carPartLists = [];
    private readonly TuneUpCardView[] m_statViews = [];
    private readonly ViewSlotCarPart m_focusedCarPartView = null!;
    private readonly GarageStage m_stage = null!;
    private readonly CarPartPodiumRotations m_carPartRotations = null!;
    private readonly List<ViewSlotCarPart> m_cards = [];
    private IReadOnlyList<CarPartDefinition> m_parts = [];

    /// <summary>What the kart wears in races, and what is tried on.</summary>
    private Dictionary<CarPartType, CarPart> m_equippedParts = [];
    private Dictionary<CarPartType, CarPart> m_assignedParts = [];
    private Characters m_character;
    private CarPartType m_shownType;

    /// <summary>The parts that the page begins with.</summary>
    public static IReadOnlyList<CarPartDefinition> GetFirstParts(Characters character) => CarPartsManager.GetVisibleCarParts(character, s_listOrder[0]);

    public Bindable<string> Title { get; } = new("");

    /// <summary>Which of how many parts for its place is on show.</summary>
    public Bindable<string> Place { get; } = new("");

    /// <summary>What the parts do is told, too. Without that the kart is seen from nearer.</summary>
    public Bindable<bool> ShowsDetails { get; } = new(true);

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
        ShowsDetails.Value = !ShowsDetails;
        QXEventDispatch.GenerateEvent("CarPartDetailsToggled", ShowsDetails.Value);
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
        SwitchShownType(s_listOrder[0]);
    }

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
        ShowsDetails.Value = properties.AsBool(ShowDetailsSaveKey, defaultValue: true);
        QXEventDispatch.GenerateEvent("CarPartDetailsToggled", ShowsDetails.Value);
    }

    private void OnPropertyStoreSave(QXPropertyList properties) => properties.AddProperty(ShowDetailsSaveKey, ShowsDetails.Value);

    private void SetUpLists()
    {
        for (int i = 0; i < m_carPartLists.Length; i++)
        {
            (ViewSlotList list, CarPartType type) = (m_carPartLists[i], s_listOrder[i]);
            list.Refresh(new ViewSlotListParameters(StringTable.GetStringID(s_listTitles[i]), ClientNotificationCategory.NewCarParts)
            {
                NotificationFilter = part => CarPartDefinition.Get((CarPart)part) is { } definition && definition.CarPartType == type && definition.Fits(m_character),
            });
            void Show() => SwitchShownType(type);
            list.OnSelected += Show;
            AtHide(() =>
            {
                list.OnSelected -= Show;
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

    private void SwitchList(int step) =>
        SwitchShownType(s_listOrder[(Array.IndexOf(s_listOrder, m_shownType) + step + s_listOrder.Length) % s_listOrder.Length]);

    /// <summary>Puts a part on the kart and turns it to where the part is seen.</summary>
    private void Try(ViewSlotCarPart card)
    {
        card.MarkAsSeen();
        CarPart part = card.Part;
        if (m_assignedParts[m_shownType] != part)
        {
            m_assignedParts[m_shownType] = part;
            m_stage.Karts.RefreshParts(m_assignedParts);
            ShowPart();
        }
    }

    private void Assign(IReadOnlyDictionary<CarPartType, CarPart> parts)
    {
        m_assignedParts = new(parts);
        m_stage.Karts.RefreshParts(m_assignedParts);
        Refresh();
    }

    private void SwitchShownType(CarPartType type)
    {
        m_shownType = type;
        IReadOnlyList<CarPartDefinition> parts = m_parts = CarPartsManager.GetVisibleCarParts(m_character, type);
        while (m_cards.Count < parts.Count)
        {
            ViewSlotCarPart card = Instantiate(Engine.Resources.Load<SceneObject>(m_carPartListEntryTemplate)!, m_gridContainer).GetComponent<ViewSlotCarPart>()!;
            card.OnSubmitted += _ => Try(card);
            card.OnNavigated += _ => Try(card);
            m_cards.Add(card);
        }
        for (int i = 0; i < m_cards.Count; i++)
        {
            m_cards[i].SetActive(i < parts.Count);
            if (i < parts.Count)
            {
                m_cards[i].Refresh(new ViewSlotCarPartParameters(parts[i].CarPart, m_character) { Index = i + 1, Total = parts.Count, Picture = CarPartPictures.Get(parts[i], m_character) });
            }
        }
        for (int i = 0; i < m_carPartLists.Length; i++)
        {
            m_carPartLists[i].SetSelected(s_listOrder[i] == type);
        }
        ShowPart();
        if (m_cards.Find(card => card.Part == m_assignedParts[type]) is { } worn)
        {
            QXSelectableController.Instance.OrNull()?.SelectThis(worn.SelfButton);
        }
    }

    private void ShowPart()
    {
        CarPartDefinition part = CarPartDefinition.Get(m_assignedParts[m_shownType])!;
        m_stage.Karts.SetRotation(m_carPartRotations.GetRotationForPart(part), instant: false);
        m_stage.Karts.HighlightParts(part.CarPart);
        Refresh();
    }

    private void Refresh()
    {
        LoadoutChanged.Value = s_listOrder.Any(type => m_assignedParts.GetValueOrDefault(type) != m_equippedParts.GetValueOrDefault(type));
        LoadoutLocked.Value = m_assignedParts.Values.Any(part => !PracticeLoan.CanWear(m_character, part));
        LoadoutMatchesInitial.Value = CarPartsManager.GetInitialCarPartsForCharacter(m_character).All(part => m_assignedParts.GetValueOrDefault(part.CarPartType) == part.CarPart);
        (CarPart assigned, CarPart equipped) = (m_assignedParts[m_shownType], m_equippedParts[m_shownType]);
        CanWear.Value = PracticeLoan.CanWear(m_character, assigned);
        LockedText.Value = CharactersManager.GetCharacterState(m_character).IsLocked
            ? CharacterDefinition.Get(m_character)!.LockedDescription : StringTable.GetString(CanWear ? "LABEL_KART_LOCKED_ELSEWHERE" : "LOCKED_KART_PART");
        m_focusedCarPartView.Refresh(new ViewSlotCarPartParameters(assigned, m_character));
        Place.Value = StringTable.GetString(Strings.LABEL_X_OF_Y, m_parts.Index().FirstOrDefault(part => part.Item.CarPart == assigned).Index + 1, m_parts.Count);
        m_cards.ForEach(card => card.Refresh(card.Part == assigned, card.Part == assigned, card.Part == equipped, Strings.BUTTON_RESET_CAR));
        for (int i = 0; i < m_statViews.Length; i++)
        {
            m_statViews[i].Refresh(new TuneUpCardViewParameters(TuneUpCardView.Kinds[i])
                .AddBaseStatModifier(new StatModifierCharacter(CharacterDefinition.Get(m_character)!), includeInTotal: true)
                .AddBaseStatModifier(new CarPartsStatModifier(m_equippedParts), includeInTotal: false)
                .AddBoostedStatModifier(new CarPartsStatModifier(m_assignedParts)));
        }
    }
}
