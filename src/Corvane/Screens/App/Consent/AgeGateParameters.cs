using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Who wants to know how old the player is. Without it, the answer changes the age that the game knows.</summary>
public sealed class AgeGateParameters(Action<int> onSetAge) : GuiPageParameters
{
    public Action<int> OnSetAge => onSetAge;
}
