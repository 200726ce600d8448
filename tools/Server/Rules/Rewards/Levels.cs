using ClientDataApi;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Experience, and what it leads to.</summary>
internal static class Levels
{
    /// <summary>Adds experience. Each level that it reaches brings its box.</summary>
    public static void Gain(Call call, int experience)
    {
        Resource level = call.State.Resource(Resources.Level), owned = call.State.Resource(Resources.XP);
        owned.Amount += experience;
        call.State.Counter(Counters.TotalXP).Value += experience;
        while (Find(call, level.Amount) is { RequiredXPToLevelUp: > 0 } current && owned.Amount >= current.RequiredXPToLevelUp)
        {
            owned.Amount -= current.RequiredXPToLevelUp;
            level.Amount++;
            if (Find(call, level.Amount) is { Reward: not 0 } reached)
            {
                Chests.Place(call, ChestOrigin.LevelUpReward, reached.Reward);
            }
        }
    }

    private static PlayerLevel? Find(Call call, int level) => Array.Find(call.Game.Definitions.PlayerLevels!, one => one!.Level == level);
}
