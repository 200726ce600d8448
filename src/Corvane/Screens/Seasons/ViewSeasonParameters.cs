using Corvane.Meta.Progress;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Seasons;

/// <summary>The season to show.</summary>
public sealed class ViewSeasonParameters(Season season) : ViewParameters
{
    public Season Season => season;
}
