namespace Corvane.Ui.Framework;

/// <summary>Gives a control keys and buttons of its own, which work while it is selected.</summary>
public sealed class QXSelectableInputListener : Component
{
    private readonly Selectable m_selectableToWatch = null!;
    private readonly SelectedButtonInput[] m_buttonInputData = [];

    public IReadOnlyList<SelectedButtonInput> ButtonInputData => m_buttonInputData;

    protected override void OnEnable()
    {
        if (QXSelectableController.Instance.OrNull() is { } controller)
        {
            controller.OnSelect += ButtonSelected;
            controller.OnDeselect += ButtonDeselected;
            if (controller.IsCurrentSelection(m_selectableToWatch))
            {
                ButtonSelected(m_selectableToWatch);
            }
        }
    }

    protected override void OnDisable()
    {
        ButtonDeselected(m_selectableToWatch);
        if (QXSelectableController.Instance.OrNull() is { } controller)
        {
            controller.OnSelect -= ButtonSelected;
            controller.OnDeselect -= ButtonDeselected;
        }
    }

    private void ButtonSelected(Selectable control)
    {
        if (ReferenceEquals(control, m_selectableToWatch))
        {
            Array.ForEach(m_buttonInputData, static input => input.Listen());
        }
    }

    private void ButtonDeselected(Selectable control)
    {
        if (ReferenceEquals(control, m_selectableToWatch))
        {
            Array.ForEach(m_buttonInputData, static input => input.StopListening());
        }
    }
}
