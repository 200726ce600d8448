using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>A place for the sign of a key or button, and which of them are shown there.</summary>
public sealed class InputPlacement
{
    private readonly ViewGameInput m_view = null!;
    private readonly GameInput[] m_gameInputs = [];
    private (GameInput Input, string Text) m_shown;

    internal bool Takes(GameInput input) => Array.IndexOf(m_gameInputs, input) >= 0;

    internal void Show(SelectedButtonInput? input)
    {
        (GameInput, string) wanted = input is null ? (default, "") : (input.InputToListenFor, input.Prompt);
        if (wanted != m_shown || !m_view.IsSetup)
        {
            m_shown = wanted;
            m_view.Refresh(new ViewGameInputParameters(m_shown.Input, m_shown.Text));
        }
    }
}
