using Corvane.Meta.Economy;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Chests;

/// <summary>The card that a view shows.</summary>
public sealed class GatchaCardViewParameters(GatchaCardDelta gatchaCardDelta) : ViewParameters
{
    public GatchaCardDelta GatchaCardDelta { get; } = gatchaCardDelta;

    /// <summary>How much of the same the player has got, but sees only on later cards.</summary>
    public int StillToCome { get; init; }
}
