using Corvane.Backend.Player;
using Corvane.Data.Progress;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Race.Net;

/// <summary>What races change of a player.</summary>
/// <param name="Trophies">All that the player has.</param>
/// <param name="Coins">The same.</param>
/// <param name="Level">The player's own level.</param>
/// <param name="XP">Experience within that level.</param>
public readonly record struct PlayerProgress(int Trophies, int Coins, int Level, int XP)
{
    /// <summary>As the server said last.</summary>
    public static PlayerProgress Of(PlayerState player) => new(
        player.GetResourceAmount(Resource.Trophies),
        player.GetResourceAmount(Resource.SoftCurrencyA),
        Math.Max(1, player.GetResourceAmount(Resource.Level)),
        player.GetResourceAmount(Resource.XP));

    /// <summary>All experience since an earlier moment, through every level.</summary>
    public int XPSince(PlayerProgress earlier) =>
        XP - earlier.XP + Enumerable.Range(earlier.Level, Math.Max(0, Level - earlier.Level)).Sum(level => PlayerLevelDefinition.Get(level)?.RequiredXPToLevelUp ?? 0);
}
