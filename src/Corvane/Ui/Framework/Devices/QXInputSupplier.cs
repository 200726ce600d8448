using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Names one of the game's inputs.</summary>
public sealed class QXInputSupplier : InputSupplier
{
    private readonly GameInput m_input;

    public GameInput Input => m_input;
}
