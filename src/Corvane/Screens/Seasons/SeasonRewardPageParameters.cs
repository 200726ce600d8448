using Corvane.Ui.Framework;

namespace Corvane.Screens.Seasons;

/// <summary>Lets developers see the page without a season that has ended.</summary>
/// <param name="trophies">So many are shown to become prestige.</param>
public sealed class SeasonRewardPageParameters(int trophies) : GuiPageParameters
{
    public int Trophies => trophies;
}
