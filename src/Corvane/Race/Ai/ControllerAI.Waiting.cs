using Corvane.Race.Net;
using Corvane.Race.Simulation;

namespace Corvane.Race.Ai;

/// <summary>
/// In the first leagues each computer driver, team-mates too, has better and worse days, and waits only for people who are far behind: whoever errs
/// is still in the race, and whoever has a lead can keep it. Where people race each other, that is for them to settle, and computer drivers are company.
/// </summary>
public sealed partial class ControllerAI
{
    /// <summary>The first league in which nobody waits for anybody, counted from 0.</summary>
    private const int FirstLeagueWithoutPatience = 5;

    /// <summary>The shares by which a driver of the first league is slower or faster on its worst and best day. Worst days fade sooner from league to league.</summary>
    private const float WorstDay = -0.08f, BestDay = 0.046f;

    /// <summary>The share by which a driver of the first league is faster, by the metres that it is ahead of the person it paces with.</summary>
    private readonly AnimationCurve m_beginnerRubberbanding = new(new Keyframe(-200, 0.04f), new Keyframe(-60, 0), new Keyframe(60, 0), new Keyframe(210, -0.08f));

    /// <summary>The same where people race each other: close behind them, so that whoever drives better wins.</summary>
    private static readonly AnimationCurve s_companyRubberbanding = new(new Keyframe(-90, 0.045f), new Keyframe(-20, 0), new Keyframe(30, -0.12f));

    private bool m_isAmongPeople;

    /// <summary>How much all this counts: 1 in the first league, less in each one after it.</summary>
    private float m_patience;

    private static float PatienceIn(Session session) =>
        SessionManager.PlayerIsAI ? 0 : Math.Max(0, 1 - (LeagueOf(session) / (float)FirstLeagueWithoutPatience));

    /// <summary>The share by which a driver is faster or slower who takes the place of a person in this race.</summary>
    public static float KeepCompany(Character driver) => WaitForPeople(driver, PatienceIn(RaceScene.Session), s_companyRubberbanding);

    private float WaitForPeople() => WaitForPeople(Character, m_patience, m_isAmongPeople ? s_companyRubberbanding : m_beginnerRubberbanding);

    private static float WaitForPeople(Character driver, float patience, AnimationCurve rubberbanding)
    {
        if (patience == 0 || driver.SessionPlayer!.FinishedRace)
        {
            return 0;
        }
        float person = DistanceOfLastPerson(driver, inOtherTeam: true);
        person = person < 0 ? DistanceOfLastPerson(driver, inOtherTeam: false) : person;
        float ahead = person - RaceScene.Road.GetCharacterDistanceFromEnd(driver.CharacterSessionIndex);
        return person < 0 ? 0 : patience * rubberbanding.Evaluate(ahead);
    }

    /// <summary>
    /// The metres that the last person still has to drive, below 0 when nobody does. Where two people race, drivers pace with the one whom they race against, so that
    /// each of them has rivals near.
    /// </summary>
    private static float DistanceOfLastPerson(Character driver, bool inOtherTeam)
    {
        IReadOnlyList<Character> racers = RaceScene.Racers.Participants;
        float longest = -1;
        for (int i = 0; i < racers.Count; i++)
        {
            if (racers[i].SessionPlayer is { IsHuman: true, Online: true, FinishedRace: false } person && person.TeamID != driver.SessionPlayer!.TeamID == inOtherTeam)
            {
                longest = Math.Max(longest, RaceScene.Road.GetCharacterDistanceFromEnd(racers[i].CharacterSessionIndex));
            }
        }
        return longest;
    }
}
