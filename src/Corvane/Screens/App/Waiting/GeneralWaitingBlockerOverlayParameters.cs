using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Which words stand under the sign that something goes on.</summary>
public sealed class GeneralWaitingBlockerOverlayParameters(WaitingBlockerType blockerType) : GuiPageParameters
{
    public WaitingBlockerType BlockerType => blockerType;
}
