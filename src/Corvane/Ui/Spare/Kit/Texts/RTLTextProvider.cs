using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Tells of a key or button what a text on the page says, such as the label of the button that it presses.</summary>
public sealed class RTLTextProvider : Component, ISelectedButtonInputTextProvider
{
    private readonly Text? m_rtlText;
    private readonly GameInput m_inputToProvideFor;
    private readonly QXSelectableInputListener? m_qxSelectableInputListener;

    public string? Text => m_rtlText.OrNull()?.Content;

    protected override void Awake()
    {
        foreach (SelectedButtonInput input in m_qxSelectableInputListener.OrNull()?.ButtonInputData ?? [])
        {
            if (input.InputToListenFor == m_inputToProvideFor)
            {
                input.SetProvider(this);
            }
        }
    }
}
