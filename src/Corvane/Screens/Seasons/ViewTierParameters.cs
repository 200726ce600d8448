using Corvane.Data;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Seasons;

/// <summary>The league to show.</summary>
/// <param name="tierDef">The league.</param>
/// <param name="current">The league in which the player is to be seen; without it the real one.</param>
public sealed class ViewTierParameters(TierDefinition tierDef, TierDefinition? current = null) : ViewParameters
{
    public TierDefinition TierDef => tierDef;

    public TierDefinition? Current => current;
}
