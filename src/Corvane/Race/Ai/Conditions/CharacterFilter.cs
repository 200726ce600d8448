/*
 * Combines role, team and profile into one test, where AnyRole, AnyTeam and a zero Profile each
 * switch their part off.
 */
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Which racers a node is about: by role, team and profile.</summary>
public readonly record struct CharacterFilter(bool AnyRole, bool IsDominant, bool AnyTeam, bool IsAlly, CharacterProfile Profile)
{
    public bool Accepts(Character runner, Character other) =>
        (AnyRole || other.IsDominant == IsDominant)
        && (AnyTeam || AreAllies(runner, other) == IsAlly)
        && (Profile == 0 || other.Params.Profile == Profile);

    /// <summary>
    /// Two racers who both lack a session player count as allies, since null equals null.
    /// </summary>
    public static bool AreAllies(Character one, Character other) => one.SessionPlayer?.TeamID == other.SessionPlayer?.TeamID;
}
