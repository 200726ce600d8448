using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Corvane.Race.Track;

namespace Corvane.Race;

/// <summary>
/// What the scene of a race always holds. Whatever belongs to a race asks without a test: all but the player's racer is there as long as
/// the scene is. Menus, which also live without a race, ask <see cref="IsOn"/> first; and whoever tidies up in OnDisable or OnDestroy asks the
/// services themselves, since they may be gone before it.
/// </summary>
public static class RaceScene
{
    /// <summary>Whether there is a race, from the moment in which its scene is there until it goes.</summary>
    public static bool IsOn => SessionManager.CurrentSession is not null && RaceCharactersManager.NotNull;

    /// <summary>All racers, their order and their teams.</summary>
    public static RaceCharactersManager Racers => RaceCharactersManager.Instance!;

    /// <summary>The player's racer, or null until it is loaded.</summary>
    [AliveOrNull]
    public static Character? Player => RaceCharactersManager.Instance?.Player.OrNull();

    /// <summary>The map of the road: distances, laps, and what stands and flies where.</summary>
    public static RaceWorldInformation Road => RaceWorldInformation.Instance!;

    /// <summary>The course that is driven on, with its pieces; there once it is loaded, which is before any racer.</summary>
    public static TrackNew Track => TracksLoader.Instance!.CurrentTrack!;

    /// <summary>The kind of race, its laps, and what is special about it.</summary>
    public static RaceManager Rules => RaceManager.Instance!;

    public static WeaponManager Weapons => WeaponManager.Instance!;

    /// <summary>Who takes part, the race's clock, and the connection to the others.</summary>
    public static Session Session => SessionManager.CurrentSession!;
}
