using Corvane.Backend.Player;
using Corvane.Data.Drivers;
using Tarvo.Enums;

namespace Corvane.Meta.Roster;

/// <summary>Practice lends all drivers, power-ups and kart parts, so that everybody can try them. On the way home they are given back.</summary>
public static class PracticeLoan
{
    /// <summary>The player prepares a practice race, and may choose what they have not won.</summary>
    public static bool IsOpen { get; private set; }

    public static void Open() => IsOpen = true;

    public static void Close()
    {
        if (!IsOpen)
        {
            return;
        }
        IsOpen = false;
        foreach (CharacterState driver in CharactersManager.Instance!.ClientVisibleCharacterIDs.Select(CharactersManager.GetCharacterState))
        {
            driver.LentCarParts = null;
        }
        if (HoldsLentDriver())
        {
            CharactersManager.Instance.RestoreCachedLoadouts();
        }
        if (HoldsLentPowerUp())
        {
            GlimletManager.Instance!.RestoreCachedLoadouts();
        }
    }

    /// <summary>Whether a driver can be in a team: the player's own takes who is won, the others, which only race in practice, everybody.</summary>
    public static bool CanJoin(Characters driver, CharacterLoadout team) => IsOpen || team != CharactersManager.PlayerLoadout || !CharactersManager.GetCharacterState(driver).IsLocked;

    public static bool CanJoin(Glimlet powerUp, GlimletLoadout set) => IsOpen || set != GlimletManager.PlayerLoadout || !GlimletManager.GetGlimletState(powerUp).IsLocked;

    /// <summary>The level that a power-up has in a race: the player's own, and the first one if it is lent.</summary>
    /// <param name="powerUp">Which one.</param>
    /// <param name="equalLevel">That all have in this race; 0 for none.</param>
    public static int GetRaceLevel(Glimlet powerUp, int equalLevel) => equalLevel > 0 ? equalLevel : Math.Max(1, GlimletManager.GetGlimletState(powerUp).Glimlet.Level);

    /// <summary>Whether a driver's kart can keep a part.</summary>
    public static bool CanWear(Characters driver, CarPart part) =>
        IsOpen || !(CarPartsManager.GetCarPartState(part).IsLocked || CharactersManager.GetCharacterState(driver).IsLocked);

    /// <summary>Whether somebody races in the player's own team whom practice has lent. Such a team is the player's until the way home, and never sent.</summary>
    public static bool HoldsLentDriver() => CharactersManager.Instance!.GetActiveCachedCharacterSlots().Any(slot => CharactersManager.GetCharacterState(slot.Character).IsLocked);

    public static bool HoldsLentPowerUp() => GlimletManager.Instance!.GetActiveCachedGlimletSlots().Any(slot => GlimletManager.GetGlimletState(slot.Glimlet).IsLocked);

    /// <summary>Lends parts for a kart, if the player has not won all of them, or not its driver.</summary>
    public static bool TryLend(CharacterState driver, IReadOnlyDictionary<CarPartType, CarPart> parts)
    {
        bool isLoan = IsOpen && (driver.IsLocked || parts.Values.Any(part => CarPartsManager.GetCarPartState(part).IsLocked));
        driver.LentCarParts = isLoan ? parts : null;
        return isLoan;
    }
}
