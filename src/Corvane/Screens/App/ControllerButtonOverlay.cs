using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Tells whoever plays with keys or a gamepad what else they do with the selected control, and that there is a way back.</summary>
public sealed class ControllerButtonOverlay : GuiPageContent
{
    /// <summary>From one way back to the next there may be a few frames without any.</summary>
    private const float SecondsToKeepBack = 0.1f;

    private readonly InputPlacement[] m_inputPlacements = [];
    private QXSelectableInputListener? m_listener;
    private double m_backWantedAt = double.MinValue;

    /// <summary>Whether there is a way back of which the selected control says nothing itself.</summary>
    public Bindable<bool> ShowDefaultBackButton { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        if (QXSelectableController.Instance.OrNull() is { } controller)
        {
            controller.OnSelect += ButtonSelected;
            controller.OnDeselect += ButtonDeselected;
            AtHide(() =>
            {
                controller.OnSelect -= ButtonSelected;
                controller.OnDeselect -= ButtonDeselected;
            });
            m_listener = controller.CurrentlySelected.OrNull()?.GetComponent<QXSelectableInputListener>();
        }
    }

    protected override void Update()
    {
        bool saysBack = Refresh();
        m_backWantedAt = !saysBack && BackButtonManager.Instance.OrNull()?.GetValidTriggerCount() > 0 ? Time.UnscaledNow : m_backWantedAt;
        ShowDefaultBackButton.Value = !saysBack && Time.UnscaledNow - m_backWantedAt <= SecondsToKeepBack;
    }

    private void ButtonSelected(Selectable control) => m_listener = control.GetComponent<QXSelectableInputListener>();

    private void ButtonDeselected(Selectable control) => m_listener = null;

    /// <summary>Shows each input in its place, and tells whether the way back is among them.</summary>
    private bool Refresh()
    {
        bool saysBack = false;
        IReadOnlyList<SelectedButtonInput> inputs = m_listener.OrNull()?.ButtonInputData ?? [];
        foreach (InputPlacement place in m_inputPlacements)
        {
            SelectedButtonInput? shown = null;
            for (int i = 0; i < inputs.Count; i++)
            {
                shown = place.Takes(inputs[i].InputToListenFor) ? inputs[i] : shown;
            }
            place.Show(shown);
            saysBack |= shown?.InputToListenFor == GameInput.Back;
        }
        return saysBack;
    }
}
