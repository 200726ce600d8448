using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Something that is selected or not, and what each of it brings about.</summary>
public sealed class ViewSelectedState : ViewBase<ViewSelectedStateParameters>
{
    private readonly QXButton? m_buttonToSelect;
    private readonly bool m_setupOnAwake;
    private readonly EngineEvent m_onSelected = new();
    private readonly EngineEvent m_onDeselected = new();

    public Bindable<bool> Selected { get; } = new();

    public void Action_SetSelected(bool selected) => SetSelected(selected, forceUpdate: false);

    /// <param name="selected">What it is from now on.</param>
    /// <param name="forceUpdate">Brings everything about once more when it was so before.</param>
    public void SetSelected(bool selected, bool forceUpdate)
    {
        if (Selected.Value == selected && !forceUpdate)
        {
            return;
        }
        Selected.Value = selected;
        (selected ? m_onSelected : m_onDeselected).Invoke();
        if (selected && m_buttonToSelect != null)
        {
            QXSelectableController.Instance.OrNull()?.SelectThis(m_buttonToSelect);
        }
    }

    protected override void Awake()
    {
        if (m_setupOnAwake)
        {
            Setup(new ViewSelectedStateParameters(initialState: false));
        }
    }

    protected override void OnSetup(ViewSelectedStateParameters parameters) => SetSelected(parameters.InitialState, forceUpdate: true);
}
