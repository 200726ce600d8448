using Corvane.Meta.Economy;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Chests;

/// <summary>The card that a view shows.</summary>
public sealed class GatchaCardViewParameters(GatchaCardDelta gatchaCardDelta) : ViewParameters
{
    public GatchaCardDelta GatchaCardDelta { get; } = gatchaCardDelta;
}
