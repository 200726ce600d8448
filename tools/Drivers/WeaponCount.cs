using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Tarvo.Enums;

/// <summary>Counts how often weapons are used, how many of them hit somebody, and why the others miss.</summary>
internal sealed class WeaponCount
{
    private const float Anywhere = float.PositiveInfinity;

    /// <summary>The metres ahead of its owner and behind it within which a weapon finds somebody. Those that are aimed reach whom the game marks.</summary>
    private static readonly Dictionary<Glimlet, (float Ahead, float Behind)> s_reaches = new()
    {
        [Glimlet.ProjectileRocket] = (Anywhere, 0),
        [Glimlet.ProjectileHoming] = (Anywhere, 0),
        [Glimlet.ProjectileLaser] = (Anywhere, 0),
        [Glimlet.ProjectileBomb] = (30, 60),
        [Glimlet.ProjectileMine] = (0, Anywhere),
        [Glimlet.ProjectileTrail] = (0, 100),
        [Glimlet.ProjectileSpikes] = (10, 10),
        [Glimlet.ProjectileLightning] = (Anywhere, Anywhere),
        [Glimlet.BoostDrill] = (45, 5),
        [Glimlet.BoostInvincibility] = (45, 5),
        [Glimlet.BoostGrimbotBlast] = (45, 5),
    };

    private readonly List<(Glimlet Type, bool IsPlayer, WeaponOutcome Outcome)> m_uses = [];

    /// <summary>The last use of each weapon by its place in the list: the same ones are fired again and again.</summary>
    private readonly Dictionary<Weapon, int> m_latest = [];

    public WeaponCount() => Weapon.OnHitTried += (weapon, _, result) =>
    {
        if (m_latest.TryGetValue(weapon, out int use) && m_uses[use].Outcome != WeaponOutcome.Hit && result is HitResult.Hit or HitResult.Ghosted or HitResult.Withstood)
        {
            m_uses[use] = m_uses[use] with { Outcome = result == HitResult.Hit ? WeaponOutcome.Hit : WeaponOutcome.Shielded };
        }
    };

    public void Follow(Character racer, bool isPlayer) => racer.OnWeaponTriggered += (weapon, begins) =>
    {
        if (begins && s_reaches.TryGetValue(weapon.Type, out (float Ahead, float Behind) reach))
        {
            m_latest[weapon] = m_uses.Count;
            m_uses.Add((weapon.Type, isPlayer, Expect(racer, weapon.Type, reach)));
        }
    };

    public void Tell()
    {
        foreach (IGrouping<bool, (Glimlet Type, bool IsPlayer, WeaponOutcome Outcome)> side in m_uses.GroupBy(use => use.IsPlayer).OrderByDescending(side => side.Key))
        {
            Console.WriteLine($"\n{(side.Key ? "the player's weapons" : "computers' weapons"),-21}used   hit  dodged  shielded  too far  nobody there");
            foreach (IGrouping<Glimlet, WeaponOutcome> type in side.GroupBy(use => use.Type, use => use.Outcome).OrderBy(type => type.Key.ToString()))
            {
                Tell(type.Key.ToString(), [.. type]);
            }
            Tell("all", [.. side.Select(use => use.Outcome)]);
        }
    }

    private static void Tell(string type, WeaponOutcome[] outcomes)
    {
        Console.WriteLine($"{type,-20}{outcomes.Length,5}{Share(WeaponOutcome.Hit),5:F0}%{Share(WeaponOutcome.Dodged),7:F0}%{Share(WeaponOutcome.Shielded),9:F0}%{Share(WeaponOutcome.TooFar),8:F0}%{Share(WeaponOutcome.Nobody),13:F0}%");

        double Share(WeaponOutcome wanted) => 100.0 * outcomes.Count(outcome => outcome == wanted) / outcomes.Length;
    }

    /// <summary>What becomes of a weapon that is fired now, if it hits nobody.</summary>
    private static WeaponOutcome Expect(Character owner, Glimlet type, (float Ahead, float Behind) reach)
    {
        float own = MetresLeft(owner);
        float[] ahead = [.. RaceCharactersManager.Instance!.Characters.Where(racer => racer.IsOpponentTo(owner)).Select(racer => own - MetresLeft(racer))];
        bool isInReach = Aim.IsNeeded(type) ? Aim.FindTarget(owner, type) is not null : ahead.Any(metres => metres > -reach.Behind && metres < reach.Ahead);
        return isInReach ? WeaponOutcome.Dodged
            : ahead.Any(metres => metres > 0 ? reach.Ahead > 0 : reach.Behind > 0) ? WeaponOutcome.TooFar : WeaponOutcome.Nobody;
    }

    private static float MetresLeft(Character racer) => RaceWorldInformation.Instance!.GetCharacterDistanceFromEnd(racer.CharacterSessionIndex);
}
