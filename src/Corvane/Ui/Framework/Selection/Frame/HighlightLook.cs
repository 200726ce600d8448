namespace Corvane.Ui.Framework;

/// <summary>Says how the selection's frame looks on a control that is no <see cref="QXSelectable"/>, such as a text field.</summary>
public sealed class HighlightLook : Component
{
    private readonly QXButtonHighlightCustomisations m_customisations = null!;

    public QXButtonHighlightCustomisations Customisations => m_customisations;
}
