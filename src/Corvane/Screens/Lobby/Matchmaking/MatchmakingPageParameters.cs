using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>What the search page is to look for.</summary>
public sealed class MatchmakingPageParameters(RaceMode raceMode, int leaderboardUniqueId = 0, GameplayModifier[]? gameplayModifiers = null) : GuiPageParameters
{
    public MatchmakingMetadata Metadata { get; } = new(raceMode, leaderboardUniqueId, gameplayModifiers ?? []);
}
