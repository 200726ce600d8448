using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>
/// A row of slots, of which the player looks at one, tries one on and uses one. It comes to rest with a slot in the middle, goes round when there
/// are more than the window shows, and hands on what the player does with any of them.
/// </summary>
public class SlotsListAdapter : ViewsListAdapter, INavigationEntrance
{
    private int m_focusedIdentifier;
    private Strings m_currentMenuActionString;

    /// <summary>What the wheel has turned that makes no whole slot yet.</summary>
    private float m_turned;

    public FastAction<int>? OnSlotSubmitted { get; set; }

    /// <summary>The player has come to a slot by keys, or the list by itself. The one that is tried on already tells nothing new.</summary>
    public FastAction<int>? OnSlotNavigated { get; set; }

    public FastAction<int>? OnSlotTouched { get; set; }

    public FastAction<int>? OnSlotFocused { get; set; }

    public FastAction? OnContextualActionRequested { get; set; }

    public FastAction? OnSaveRequested { get; set; }

    public FastAction? OnResetRequested { get; set; }

    public int AssignedIdentifier { get; private set; }

    public int EquippedIdentifier { get; private set; }

    public override void SetUp(ViewBase entryTemplate, IReadOnlyList<ViewParameters> parameters)
    {
        Loops = true;
        m_focusedIdentifier = (parameters.Count > 0 ? parameters[0] as ViewSlotParameters : null)?.Identifier ?? m_focusedIdentifier;
        base.SetUp(entryTemplate, parameters);
        ScrollRect.WheelHandler = Turn;
        SetSnapListen(true);
    }

    /// <summary>Keys come in where the list rests, and so try nothing on.</summary>
    public Selectable LeadIn(Selectable from, Selectable nearest) =>
        !from.Transform.IsChildOf(Transform) && GetItemIndex(AssignedIdentifier) is >= 0 and int index && GetHolderIfVisible(index)?.View is ViewSlot assigned ? assigned.SelfButton : nearest;

    /// <summary>Shows which slots are special now, and what their further action is.</summary>
    public void Refresh(int focusedSlot, int assignedSlot, int equippedSlot, Strings currentMenuActionString)
    {
        (m_focusedIdentifier, AssignedIdentifier, EquippedIdentifier) = (focusedSlot, assignedSlot, equippedSlot);
        m_currentMenuActionString = currentMenuActionString;
        ForceUpdateVisibleItems();
    }

    /// <summary>The first entry for a slot, or -1.</summary>
    public int GetItemIndex(int identifier)
    {
        for (int i = 0; i < Items.Count; i++)
        {
            if (Items[i] is ViewSlotParameters slot && slot.Identifier == identifier)
            {
                return i;
            }
        }
        return -1;
    }

    public void ScrollToSlot(int identifier)
    {
        if (GetItemIndex(identifier) is >= 0 and int index)
        {
            ScrollToCentre(index);
        }
    }

    /// <summary>Brings a slot to the middle and leads the keys to it.</summary>
    public void SelectSlot(int identifier, QXSelectableController selectableController)
    {
        ScrollToSlot(identifier);
        if (GetItemIndex(identifier) is >= 0 and int index && GetHolderIfVisible(index)?.View is ViewSlot slot)
        {
            m_focusedIdentifier = identifier;
            selectableController.SelectThis(slot.SelfButton);
        }
    }

    /// <summary>Whether the list tells of the slots at which it comes to rest: of several lists, only the one that the player uses.</summary>
    public void SetSnapListen(bool listen)
    {
        SnappingStarted.RemoveListener(SelectCentreSlot);
        if (listen)
        {
            SnappingStarted.AddListener(SelectCentreSlot);
        }
    }

    protected override ViewBaseViewsHolder CreateHolder(int itemIndex)
    {
        ViewBaseViewsHolder holder = base.CreateHolder(itemIndex);
        if (holder.View is ViewSlot slot)
        {
            slot.OnSubmitted += identifier => OnSlotSubmitted.Invoke(identifier);
            slot.OnTouched += identifier => OnSlotTouched.Invoke(identifier);
            slot.OnFocused += identifier => OnSlotFocused.Invoke(identifier);
            slot.OnNavigated += _ => NavigateTo(holder);
            slot.OnContextualActionRequested += () => OnContextualActionRequested.Invoke();
            slot.OnSaveRequested += () => OnSaveRequested.Invoke();
            slot.OnResetRequested += () => OnResetRequested.Invoke();
        }
        return holder;
    }

    protected override void UpdateHolder(ViewBaseViewsHolder holder)
    {
        base.UpdateHolder(holder);
        if (holder.View is ViewSlot slot)
        {
            slot.Refresh(slot.Identifier == m_focusedIdentifier, slot.Identifier == AssignedIdentifier, slot.Identifier == EquippedIdentifier, m_currentMenuActionString);
            if (slot.Identifier == AssignedIdentifier)
            {
                holder.Root.SiblingIndex = int.MaxValue;                    // above its neighbours
            }
        }
    }

    private void NavigateTo(ViewBaseViewsHolder holder)
    {
        SmoothScrollToCentre(holder.ItemIndex);
        TellNavigated(holder);
    }

    /// <summary>Each notch of the wheel leads to the next slot.</summary>
    private void Turn(float notches)
    {
        m_turned += notches;
        int slots = (int)m_turned;
        m_turned -= slots;
        if (slots != 0 && GetItemIndex(AssignedIdentifier) is >= 0 and int index)
        {
            int next = (((index + slots) % Items.Count) + Items.Count) % Items.Count;
            bool isThere = GetHolderIfVisible(next) is not null;            // after several notches it comes with the list
            SmoothScrollToCentre(next, onDone: isThere ? null : LeadKeys);
            OnSlotNavigated.Invoke(((ViewSlotParameters)Items[next]).Identifier);
            if (isThere)
            {
                LeadKeys();
            }

            void LeadKeys() => LeadKeysTo(GetHolderIfVisible(next));
        }
    }

    private void SelectCentreSlot()
    {
        if (Middle is { } holder && TellNavigated(holder))
        {
            LeadKeysTo(holder);
        }
    }

    /// <summary>After the wheel or a finger keys go on at the slot that is tried on, and not at the one where they were before.</summary>
    private static void LeadKeysTo(ViewBaseViewsHolder? holder)
    {
        if (holder?.View is ViewSlot slot)
        {
            QXSelectableController.Instance.OrNull()?.SelectThis(slot.SelfButton);
        }
    }

    /// <summary>False for the slot that is tried on already.</summary>
    private bool TellNavigated(ViewBaseViewsHolder holder)
    {
        if (holder.View is not ViewSlot slot || slot.Identifier == AssignedIdentifier)
        {
            return false;
        }
        OnSlotNavigated.Invoke(slot.Identifier);
        return true;
    }
}
