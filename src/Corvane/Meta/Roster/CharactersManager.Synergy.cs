using Corvane.Data.Drivers;
using Tarvo.Enums;

namespace Corvane.Meta.Roster;

public sealed partial class CharactersManager
{
    /// <summary>How many team-mates of a driver belong to its synergy team.</summary>
    public enum SynergyLevel { None, Partial, Full }

    /// <summary>How well the drivers of a team go together, and by which synergy team; of two equal ones, the first found.</summary>
    public static (SynergyLevel Level, SynergyTeam Team) GetSynergyForLoadout(IReadOnlyList<Characters> characters)
    {
        (int best, SynergyTeam bestTeam) = (0, 0);
        foreach (Characters driver in characters)
        {
            foreach (SynergyTeam team in CharacterDefinition.Get(driver)?.SynergyTeams ?? [])
            {
                int count = characters.Count(other => other != driver && SynergyTeamContainsCharacter(team, other));
                (best, bestTeam) = count > best ? (count, team) : (best, bestTeam);
            }
        }
        return ((SynergyLevel)Math.Min(best, (int)SynergyLevel.Full), bestTeam);
    }

    /// <summary>The same for one driver: none for those of a team who do not belong to its synergy team.</summary>
    public static SynergyLevel GetSynergyOf(Characters character, IReadOnlyList<Characters> characters)
    {
        (SynergyLevel level, SynergyTeam team) = GetSynergyForLoadout(characters);
        return characters.Contains(character) && SynergyTeamContainsCharacter(team, character) ? level : SynergyLevel.None;
    }

    /// <summary>The drivers of each synergy team, in the order in which they are shown.</summary>
    public static ILookup<SynergyTeam, Characters> SynergyTeamMap =>
        (from driver in CharacterDefinition.GetAll() orderby driver.GetSortOrder from team in driver.SynergyTeams select (team, driver.CharacterID)).ToLookup(one => one.team, one => one.CharacterID);

    /// <summary>Whether the whole team has a part in an effect that racers show.</summary>
    public static bool IsTeamEffect(CharacterEffectType effect) => CharacterEffectDefinition.Get(effect)?.TeamEffect == true;

    public static bool SynergyTeamContainsCharacter(SynergyTeam team, Characters character) =>
        CharacterDefinition.Get(character)?.SynergyTeams.Contains(team) == true;
}
