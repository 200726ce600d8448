using Corvane.Meta.Progress;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Seasons;

/// <summary>The season to explain.</summary>
public sealed class SeasonInfoDialogParameters(Season seasonToShow) : GuiPageParameters
{
    public Season SeasonToShow => seasonToShow;
}
