using Corvane.Race.Net;
using Corvane.Race.Simulation;

namespace Corvane.Race.Ai;

/// <summary>In the first leagues computer drivers, team-mates too, wait for people: whoever errs is still in the race.</summary>
public sealed partial class ControllerAI
{
    /// <summary>The first league in which nobody waits for anybody, counted from 0.</summary>
    private const int FirstLeagueWithoutPatience = 5;

    private const float SlopeBehind = -0.043f / 80, SlopeAhead = -0.09f / 15, SlopeFarAhead = -0.04f / 45;

    /// <summary>
    /// The share by which a driver of the first league is faster, by the metres that it is ahead of the last person. Whoever errs catches up
    /// with them at once, and whoever drives well is never quite alone.
    /// </summary>
    private readonly AnimationCurve m_beginnerRubberbanding = new(
        new Keyframe(-80, 0.043f, 0, SlopeBehind), new Keyframe(0, 0, SlopeBehind, SlopeAhead), new Keyframe(15, -0.09f, SlopeAhead, SlopeFarAhead), new Keyframe(60, -0.13f, SlopeFarAhead, 0));

    /// <summary>How much the curve counts: 1 in the first league, less in each one after it.</summary>
    private float m_patience;

    private static float PatienceIn(Session session) =>
        SessionManager.PlayerIsAI ? 0 : Math.Max(0, 1 - (LeagueOf(session) / (float)FirstLeagueWithoutPatience));

    private float WaitForPeople()
    {
        if (m_patience == 0 || Character.SessionPlayer!.FinishedRace)
        {
            return 0;
        }
        RaceWorldInformation world = RaceScene.Road;
        IReadOnlyList<Character> racers = RaceScene.Racers.Participants;
        float longest = -1;
        for (int i = 0; i < racers.Count; i++)
        {
            if (racers[i].SessionPlayer is { IsHuman: true, Online: true, FinishedRace: false })
            {
                longest = Math.Max(longest, world.GetCharacterDistanceFromEnd(racers[i].CharacterSessionIndex));
            }
        }
        return longest < 0 ? 0 : m_patience * m_beginnerRubberbanding.Evaluate(longest - world.GetCharacterDistanceFromEnd(Character.CharacterSessionIndex));
    }
}
