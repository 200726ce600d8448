using Corvane.Ui.Framework;

namespace Corvane.Screens.Profile;

/// <summary>Where the profile begins.</summary>
public sealed class PlayerProfileOverlayParameters : GuiPageParameters
{
    /// <summary>The player comes for the achievements, not for the badges.</summary>
    public bool BeginsWithAchievements { get; init; }
}
