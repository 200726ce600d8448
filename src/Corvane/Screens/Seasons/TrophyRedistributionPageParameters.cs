using Corvane.Ui.Framework;

namespace Corvane.Screens.Seasons;

/// <summary>How many trophies have become prestige, and what comes afterwards.</summary>
public sealed class TrophyRedistributionPageParameters(int numberOfTrophiesConverted, Action onDismiss) : GuiPageParameters
{
    public int NumberOfTrophiesConverted => numberOfTrophiesConverted;

    public Action OnDismiss => onDismiss;
}
