using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>A game input, and what it does here in the player's language.</summary>
public sealed class ViewGameInputParameters(GameInput input, string text) : ViewParameters
{
    public GameInput Input => input;

    public string Text => text;
}
