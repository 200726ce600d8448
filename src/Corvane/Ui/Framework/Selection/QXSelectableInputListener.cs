namespace Corvane.Ui.Framework;

/// <summary>Gives a control keys and buttons of its own, which work while it is selected.</summary>
public class QXSelectableInputListener : Component
{
    /// <summary>The control on the same object, unless the scene names another.</summary>
    private readonly Selectable? m_selectableToWatch;
    private readonly SelectedButtonInput[] m_buttonInputData = [];
    private Selectable m_control = null!;

    public IReadOnlyList<SelectedButtonInput> ButtonInputData => m_buttonInputData;

    protected override void Awake() => m_control = m_selectableToWatch.OrNull() ?? GetComponent<Selectable>()!;

    protected override void OnEnable()
    {
        if (QXSelectableController.Instance.OrNull() is { } controller)
        {
            controller.OnSelect += ButtonSelected;
            controller.OnDeselect += ButtonDeselected;
            if (controller.IsCurrentSelection(m_control))
            {
                ButtonSelected(m_control);
            }
        }
    }

    protected override void OnDisable()
    {
        ButtonDeselected(m_control);
        if (QXSelectableController.Instance.OrNull() is { } controller)
        {
            controller.OnSelect -= ButtonSelected;
            controller.OnDeselect -= ButtonDeselected;
        }
    }

    private void ButtonSelected(Selectable control)
    {
        if (ReferenceEquals(control, m_control))
        {
            Array.ForEach(m_buttonInputData, static input => input.Listen());
        }
    }

    private void ButtonDeselected(Selectable control)
    {
        if (ReferenceEquals(control, m_control))
        {
            Array.ForEach(m_buttonInputData, static input => input.StopListening());
        }
    }
}
