using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>The season's box that the player has made sure of, or that has become a better one.</summary>
/// <param name="isUpgrade">Whether it has become a better one.</param>
/// <param name="currentChestType">The box before.</param>
/// <param name="upgradedChestType">The box now.</param>
public sealed class SeasonRewardDropOverlayParameters(bool isUpgrade, ChestType currentChestType, ChestType upgradedChestType) : GuiPageParameters
{
    public bool IsUpgrade => isUpgrade;

    public ChestType CurrentChestType => currentChestType;

    public ChestType UpgradedChestType => upgradedChestType;
}
