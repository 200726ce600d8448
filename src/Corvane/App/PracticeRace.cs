using Corvane.Data;
using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.App;

/// <summary>A race against computer drivers: the player with two team-mates against three rivals.</summary>
public static class PracticeRace
{
    private const int TeamSize = 3;

    /// <summary>Starts a race on a track with a driver; the other five are the next ones in the list of drivers.</summary>
    public static void Start(string track = "dunmere_track_Easy_exported", Characters driver = Characters.Zephro, params GameplayModifier[] modifiers)
    {
        Characters[] others = [.. CharacterDefinition.GetAll().Select(definition => definition.CharacterID).Where(id => id != driver)];
        GameFlow.Instance!.StartLocalRace(new LocalSetupData
        {
            TrackDefinition = TrackDefinition.Get(track)!,
            CharactersTeamA = [driver, .. others[..(TeamSize - 1)]],
            CharactersTeamB = [.. others[(TeamSize - 1)..((2 * TeamSize) - 1)]],
            GameplayModifiers = modifiers,
        });
    }
}
