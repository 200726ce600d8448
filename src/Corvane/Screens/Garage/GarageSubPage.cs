using Corvane.Data.Drivers;
using Corvane.Input.Mapping;
using Corvane.Localisation;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>
/// A part of the garage: all cards, one of them on the stage, and the team or set that it can join. Everybody has three of these: one to race
/// with, one for the rivals in practice, and one more that practice offers to both sides in a tall window.
/// </summary>
public abstract class GarageSubPage<TCard, T> : GuiPageContent
    where TCard : ViewBase, IRosterCard<TCard, T>
    where T : struct, Enum
{
    private readonly Transform m_gridContainer = null!;
    private readonly string m_cardTemplate = "";
    private readonly TCard[] m_slots = [];
    private T[] m_items = [];
    private GuiPageParameters? m_parameters;

    protected GarageSubPage()
    {
    }

    /// <summary>The player is choosing a place for the card.</summary>
    public Bindable<bool> IsSwitching { get; } = new();

    /// <summary>Whose team or set is shown.</summary>
    public Bindable<string> LoadoutName { get; } = new("");

    /// <summary>Which of them that is, counted from 0.</summary>
    public Bindable<int> LoadoutIndex { get; } = new();

    /// <summary>The next level or rank of the card on the stage waits to be taken: that is the first thing to do with it.</summary>
    public Bindable<bool> CanRise { get; } = new();

    /// <summary>The card may look for a place, besides or as the first thing to do.</summary>
    public Bindable<bool> CanAlsoSwitch { get; } = new();

    public Bindable<bool> CanOnlySwitch { get; } = new();

    /// <summary>What the way to the details is called: by what waits there, if anything does.</summary>
    public Bindable<string> DetailsLabel { get; } = new("");

    /// <summary>Not while a place is chosen, nor under a dialog. A page that was open as the last game ended still listens.</summary>
    private bool IsFree => this != null && !IsSwitching && !IsSwappingOut && DialogSystem.Instance.Empty;

    /// <summary>The player has said who leaves, and looks for who comes.</summary>
    protected virtual bool IsSwappingOut => false;

    protected List<TCard> Cards { get; } = [];

    /// <summary>The cards in the places of the team or set.</summary>
    protected IReadOnlyList<TCard> Slots => m_slots;

    /// <summary>What is on the stage.</summary>
    protected T Current { get; private set; }

    /// <summary>The ids of the names of all teams or sets, in their order.</summary>
    protected abstract IReadOnlyList<string> LoadoutLabels { get; }

    protected abstract IEnumerable<T> AllItems { get; }

    /// <summary>What lies in the places of the team or set that is shown.</summary>
    protected abstract IReadOnlyList<T> Loadout { get; }

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        if (Cards.Count == 0)
        {
            Populate();
        }
        Listen();
        IsSwitching.Value = false;
        if (!ReferenceEquals(parameters, m_parameters))                     // the way back finds the team or set that was left
        {
            m_parameters = parameters;
            LoadoutIndex.Value = parameters is DynamicGaragePageLoadParameters asked ? CharacterLoadoutDefinition.Get(asked.TargetCharacterLoadout)!.Index : 0;
        }
        Refresh();
        Navigate(Cards.Exists(card => Equals(card.Item, Current)) ? Current : Loadout[0]);
    }

    /// <summary>The card on the stage looks for a place.</summary>
    public void Action_StartSwitching()
    {
        if (IsFree && CanSwitchIn(Current))
        {
            IsSwitching.Value = true;
            Refresh();
            AskForPlace();
        }
    }

    /// <summary>Everything stays in its place.</summary>
    public void Action_EndSwitching()
    {
        if (IsSwitching)
        {
            IsSwitching.Value = false;
            Refresh();
            StopAsking();
            Navigate(Current);
        }
    }

    /// <summary>Shows the next team or set, and after the last one the player's own again.</summary>
    public void Action_SwitchLoadout() => SwitchActiveLoadout((LoadoutIndex + 1) % LoadoutLabels.Count);

    public void Action_SetLoadoutOneActive() => SwitchActiveLoadout(0);

    public void Action_SetLoadoutTwoActive() => SwitchActiveLoadout(1);

    public void Action_SetLoadoutThreeActive() => SwitchActiveLoadout(2);

    private void SwitchActiveLoadout(int index)
    {
        if (IsFree && index != LoadoutIndex)
        {
            LoadoutIndex.Value = index;
            Refresh();
            ShowCurrent();
            Array.ForEach(m_slots, Pop);
        }
    }

    protected abstract void SetUp(TCard card, T item);

    /// <summary>Shows what there is to know about a card.</summary>
    protected abstract void Show(T item);

    protected virtual bool CanSwitchIn(T item) => true;

    /// <summary>To look for a place is the first thing to do with a card that has nothing waiting; otherwise it is one thing besides its details.</summary>
    protected virtual bool SwitchesFirst(T item) => true;

    /// <summary>Leads to all about a card, where its next level or rank is taken.</summary>
    protected abstract void ShowDetails(TCard card);

    /// <summary>The name of the next level or rank if it waits to be taken; null otherwise.</summary>
    protected abstract string? GetNextStep(T item);

    /// <summary>Whether the card on the stage may take a place.</summary>
    protected virtual bool CanTake(int slot) => true;

    /// <summary>Lets the player choose a place for the card on the stage.</summary>
    protected abstract void AskForPlace();

    /// <summary>The player has chosen, or everything stays as it is.</summary>
    protected virtual void StopAsking() { }

    /// <summary>Keys, gamepad or a click have come to a place while one is chosen.</summary>
    protected virtual void OnPlaceReached(int slot) { }

    /// <summary>Gives the chosen place to the card on the stage.</summary>
    protected void Take(int slot)
    {
        if (IsSwitching)
        {
            Switch(slot, Current);
            Action_EndSwitching();
            Keep(slot);
        }
    }

    /// <summary>Makes it the player's own choice that a place is taken.</summary>
    protected void Keep(int slot)
    {
        Pop(m_slots[slot]);
        Save(OnSaved);
    }

    /// <summary>Keys or gamepad have chosen a card while the player looks for who comes.</summary>
    protected virtual void TakeIn() { }

    /// <summary>Gives a place to the card on the stage; what lay there takes the place that becomes free, if any.</summary>
    protected abstract void Switch(int slot, T item);

    /// <summary>Makes the choice the player's own, and tells whether it is.</summary>
    protected abstract void Save(Action<bool> callback);

    /// <summary>Forgets what could not be saved.</summary>
    protected abstract void Restore();

    protected virtual void Refresh()
    {
        LoadoutName.Value = StringTable.GetString(LoadoutLabels[LoadoutIndex]);
        IReadOnlyList<T> loadout = Loadout;
        for (int i = 0; i < m_items.Length; i++)
        {
            SetUp(Cards[i], m_items[i]);
        }
        for (int i = 0; i < m_slots.Length; i++)
        {
            SetUp(m_slots[i], loadout[i]);
            m_slots[i].Button.Interactable = !IsSwitching || (CanTake(i) && !Equals(loadout[i], Current));
        }
    }

    protected static void Select(Selectable control) => QXSelectableController.Instance.OrNull()?.SelectThis(control);

    /// <summary>Leads on to another page, unless something has to be finished first.</summary>
    protected void Open(TransitionVisualVariant cover, MenuPageIdentifier page, GuiPageParameters parameters)
    {
        if (IsFree)
        {
            MarkWayBack();
            MenuSystem.Instance.MoveToPage(cover, page, parameters);
        }
    }

    /// <summary>Hears what the player does until the page is hidden.</summary>
    protected virtual void Listen()
    {
        TCard.OnNavigated += OnCardNavigated;
        TCard.OnChosen += OnCardChosen;
        AtHide(() =>
        {
            TCard.OnNavigated -= OnCardNavigated;
            TCard.OnChosen -= OnCardChosen;
        });
        AtHide(() =>
        {
            if (IsSwitching)
            {
                IsSwitching.Value = false;
                StopAsking();
            }
        });
        ControlMapping.Subscribe(GameInput.TabNext, OnNextLoadout, InputTrigger.Down);
        AtHide(() => ControlMapping.Unsubscribe(GameInput.TabNext, OnNextLoadout));
        if (QXSelectableController.Instance.OrNull() is { } selection)
        {
            selection.OnSelect += OnSelect;
            AtHide(() => selection.OnSelect -= OnSelect);
        }
    }

    private static void Pop(TCard slot) => slot.GetComponent<QXPop>().OrNull()?.Pop();

    /// <summary>The way back ends at what was pressed last. Keys such as that for the details press nothing, so it is told where the player was.</summary>
    private void MarkWayBack()
    {
        if (QXSelectableController.Instance.OrNull() is { } keys)
        {
            keys.TrackRecentlySubmittedSelectable(
                keys.CurrentlySelected is { } control && control.Transform.IsChildOf(Transform) ? control : Cards.Find(card => Equals(card.Item, Current))!.Button);
        }
    }

    private void Populate()
    {
        SceneObject template = Engine.Resources.Load<SceneObject>(m_cardTemplate)!;
        m_items = [.. AllItems];
        Cards.AddRange(m_items.Select(_ => Instantiate(template, m_gridContainer).GetComponent<TCard>()!));
    }

    private void OnNextLoadout(float value) => Action_SwitchLoadout();

    /// <summary>Keys and gamepad show what they come to; a place in the team only matters while one is chosen.</summary>
    private void OnSelect(Selectable control)
    {
        if (control.GetComponent<TCard>() is { } card && (IsSwitching || Cards.Contains(card)))
        {
            OnCardNavigated(card);
        }
    }

    /// <summary>Also after a click keys go on at the card, and do not bring back the one where they were before.</summary>
    private void Navigate(T item)
    {
        Current = item;
        ShowCurrent();
        if (Cards.Find(card => Equals(card.Item, item)) is { } found)
        {
            Select(found.Button);
        }
    }

    protected void ShowCurrent()
    {
        Show(Current);
        Cards.ForEach(card => card.Selected.Value = Equals(card.Item, Current));
        string? next = GetNextStep(Current);
        (bool canSwitch, bool switchesFirst) = (CanSwitchIn(Current), next is null && SwitchesFirst(Current));
        (CanRise.Value, CanAlsoSwitch.Value, CanOnlySwitch.Value) = (next is not null, canSwitch && !switchesFirst, canSwitch && switchesFirst);
        DetailsLabel.Value = next ?? StringTable.GetString("HINT_DETAILS");
    }

    private void OnCardNavigated(TCard card)
    {
        int slot = Array.IndexOf(m_slots, card);
        if (!IsSwitching && (slot >= 0 || Cards.Contains(card)))
        {
            Navigate(card.Item);
        }
        else if (IsSwitching && slot >= 0)
        {
            OnPlaceReached(slot);
        }
    }

    /// <summary>Keys and gamepad do with a card what its first button does.</summary>
    private void OnCardChosen(TCard card)
    {
        if (Cards.Contains(card))
        {
            if (!Equals(card.Item, Current))
            {
                OnCardNavigated(card);
            }
            if (IsSwappingOut)
            {
                TakeIn();
            }
            else if (CanOnlySwitch)
            {
                Action_StartSwitching();
            }
            else
            {
                ShowDetails(card);
            }
        }
        else if (!IsSwitching)
        {
            OnCardNavigated(card);
        }
        else if (Array.IndexOf(m_slots, card) is >= 0 and int slot)
        {
            Take(slot);
        }
    }

    /// <summary>The answer may come when the page has gone.</summary>
    private void OnSaved(bool isSaved)
    {
        if (isSaved)
        {
            return;
        }
        Restore();
        FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString("LABEL_CHOICE_NOT_SAVED"), pushMessageToFront: true);
        if (this != null && IsActiveAndEnabled)
        {
            Refresh();
            ShowCurrent();
        }
    }
}
