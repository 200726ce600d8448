using Corvane.Localisation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>One of several things for the same place, such as a kart part. Whoever shows them hears what the player does with it.</summary>
public class ViewSlot : ViewBase<ViewSlotParameters>
{
    private readonly QXButton m_selfButton = null!;
    private readonly EngineEvent m_onSelected = new();
    private readonly EngineEvent m_onDeselected = new();

    public FastAction<int>? OnSubmitted { get; set; }

    public FastAction<ViewSlot>? OnNavigated { get; set; }

    public FastAction<int>? OnTouched { get; set; }

    public FastAction<int>? OnFocused { get; set; }

    public FastAction? OnContextualActionRequested { get; set; }

    public FastAction? OnSaveRequested { get; set; }

    public FastAction? OnResetRequested { get; set; }

    /// <summary>The player looks at it.</summary>
    public Bindable<bool> UIHighlighted { get; } = new();

    /// <summary>The player tries it on.</summary>
    public Bindable<bool> Assigned { get; } = new();

    /// <summary>It is in use already.</summary>
    public Bindable<bool> Equipped { get; } = new();

    /// <summary>What the button for more does here.</summary>
    public Bindable<string> MenuAction { get; } = new("");

    /// <summary>Which of the things it is.</summary>
    public int Identifier { get; private set; }

    public QXButton SelfButton => m_selfButton;

    /// <summary>Follows what has been chosen, without setting the view up anew.</summary>
    public void Refresh(bool selected, bool assigned, bool equipped, Strings menuAction)
    {
        (Assigned.Value, Equipped.Value) = (assigned, equipped);
        MenuAction.Value = StringTable.GetString(menuAction);
        if (UIHighlighted.Value != selected)
        {
            UIHighlighted.Value = selected;
            (selected ? m_onSelected : m_onDeselected).Invoke();
        }
    }

    public void Action_Submit() => OnSubmitted.Invoke(Identifier);

    public void Action_Navigate() => OnNavigated.Invoke(this);

    public void Action_OnTouched() => OnTouched.Invoke(Identifier);

    public void Action_Focus() => OnFocused.Invoke(Identifier);

    public void Action_RequestMenuAction() => OnContextualActionRequested.Invoke();

    public void Action_RequestSave() => OnSaveRequested.Invoke();

    public void Action_RequestReset() => OnResetRequested.Invoke();

    protected override void OnSetup(ViewSlotParameters parameters) =>
        (Identifier, Assigned.Value, Equipped.Value) = (parameters.Identifier, parameters.Assigned, parameters.Equipped);
}
