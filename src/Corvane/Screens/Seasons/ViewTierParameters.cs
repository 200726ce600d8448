using Corvane.Data;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Seasons;

/// <summary>The league to show.</summary>
public sealed class ViewTierParameters(TierDefinition tierDef) : ViewParameters
{
    public TierDefinition TierDef => tierDef;
}
