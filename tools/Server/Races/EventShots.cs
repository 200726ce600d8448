using ClientDataApi;
using RaceServerAPI;
using Tarvo.Enums;

namespace Server.Races;

/// <summary>What the event of a race fires for racers who hold nothing of it: a team's blasts, and what the one drops whom all others follow.</summary>
internal sealed class EventShots
{
    /// <summary>Shots that were held up on their way come together.</summary>
    private const int AtOnce = 3;

    /// <summary>A blast takes three machines, of which a lap of half a minute has about ten.</summary>
    private const double SecondsBetweenBlasts = 8;

    private readonly Dictionary<(int Racer, PowerupServerMapping PowerUp), Allowance> m_allowed = [];

    public EventShots(GameDefinitions definitions, IEnumerable<GameplayModifier> modifiers, IReadOnlyList<PlayerInformation> racers)
    {
        foreach (GameplayModifierDefinition? rule in definitions.GameplayModifiers!.Where(rule => modifiers.Contains(rule!.GameplayModifier) && rule.Properties?.Glimlet is not (null or 0)))
        {
            bool isForLeader = rule!.GameplayModifier == GameplayModifier.SlipstreamMayhem;
            double seconds = isForLeader ? rule.Properties!.GlimletTriggerDelayMinSec : SecondsBetweenBlasts;
            foreach (int racer in Enumerable.Range(0, racers.Count).Where(racer => (racers[racer].Team == Team.TeamSlipstreamMayhem) == isForLeader))
            {
                m_allowed[(racer, Enum.Parse<PowerupServerMapping>(rule.Properties!.Glimlet.ToString()))] = new Allowance(AtOnce, 1 / seconds);
            }
        }
    }

    /// <summary>Whether the event can have fired this for a racer by now, in milliseconds.</summary>
    public bool Take(int racer, PowerupServerMapping powerUp, long now) => m_allowed.GetValueOrDefault((racer, powerUp))?.Take(now) == true;
}
