using System.Numerics;
using Pictures.Commands;
using Tarvo.Enums;

namespace Pictures;

/// <summary>How a power-up, or a way of driving, is filmed for its page in the garage.</summary>
/// <param name="PowerUp">What is fired as the film begins; with a team-mate, what that one holds.</param>
/// <param name="Seconds">How long the film lasts.</param>
/// <param name="Rivals">Those who take part, the leader of their team first: metres before who fires, and lanes.</param>
internal sealed record Shot(Glimlet PowerUp, float Seconds, params Vector2[] Rivals)
{
    private const string Tarnwick = "tarnwickhard_track_Hard_exported";

    /// <summary>The way of driving that a team-mate shows, who decides for itself what it does; in films of power-ups there is none.</summary>
    public CharacterProfile Manner { get; init; }

    /// <summary>Metres that the team-mate is before the player, and its lane.</summary>
    public Vector2 Mate { get; init; }

    /// <summary>Seconds after which the player fires what the team-mate has brought it, or null.</summary>
    public float? PlayerFires { get; init; }

    /// <summary>How many of it are fired at once.</summary>
    public int Uses { get; init; } = 1;

    public string Course { get; init; } = "dunmere_track_Easy_exported";

    /// <summary>Where on the course who fires is at first. Behind the usual place it is straight on for 270 m.</summary>
    public string At { get; init; } = "start+5";

    public float Lane { get; init; } = 3;

    /// <summary>Whether there are boxes, rings and pads on the road.</summary>
    public bool HasThings { get; init; }

    /// <summary>Seconds for which the player steers to the right at first.</summary>
    public float Steers { get; init; }

    /// <summary>Lets the first rival be the player, who sees more of the weapons of others than of its own: these are faint, as they do it no harm.</summary>
    public bool PlayerIsRival { get; init; }

    /// <summary>What the first rival holds.</summary>
    public Glimlet Theirs { get; init; }

    /// <summary>Seconds after which it fires that, or null.</summary>
    public float? TheyFire { get; init; }

    /// <summary>Whether the camera goes with the first rival, not with who fires.</summary>
    public bool FollowsRival { get; init; }

    /// <summary>From where it is seen: 0 is from behind, 180 from the front.</summary>
    public float Degrees { get; init; } = 14;

    /// <summary>From how far.</summary>
    public float Metres { get; init; } = 12;

    /// <summary>And how steeply: metres of height for each metre away.</summary>
    public float Above { get; init; } = 0.38f;

    /// <summary>So many metres before the kart lies the middle of the picture.</summary>
    public float Aim { get; init; } = 3.5f;

    public static IReadOnlyList<Shot> All { get; } =
    [
        new(Glimlet.ProjectileRocket, 2.4f, new Vector2(22, 3.2f)) { Lane = 2.5f, Steers = 0.5f },
        new(Glimlet.ProjectileHoming, 2.2f, new Vector2(17, 2)) { Lane = 4 },
        new(Glimlet.ProjectileMine, 2, new Vector2(-17, 3)) { PlayerIsRival = true, Degrees = 150, Metres = 14, Above = 0.45f, Aim = -5 },
        new(Glimlet.ProjectileBomb, 3.7f, new Vector2(-8, 3)) { PlayerIsRival = true, Degrees = 128, Metres = 20, Above = 0.42f, Aim = 5.5f },
        new(Glimlet.ProjectileQuake, 3.7f, new Vector2(12, 3.4f), new Vector2(17, 2), new Vector2(20, 4.7f)) { PlayerIsRival = true },
        new(Glimlet.ProjectileLaser, 2.4f, new Vector2(13, 2), new Vector2(24, 4)) { Lane = 3.5f },
        new(Glimlet.ProjectileLightning, 3.7f, new Vector2(10, 2), new Vector2(17, 4), new Vector2(-40, 3)) { Uses = 2, PlayerIsRival = true, Metres = 14, Above = 0.3f },
        new(Glimlet.ProjectileSpikes, 2.6f, new Vector2(4, 4.4f), new Vector2(7, 1.5f)) { Degrees = 20, Metres = 13, Above = 0.55f, Aim = 1 },
        new(Glimlet.ProjectileTrail, 2.2f, new Vector2(-13, 3)) { PlayerIsRival = true, Degrees = 150, Metres = 14, Above = 0.45f, Aim = -5 },
        new(Glimlet.BoostDrill, 2.5f, new Vector2(8, 2.6f)) { At = "wreck-210", Lane = 2 },
        new(Glimlet.BoostSpeed, 2.4f, new Vector2(9, 4.3f), new Vector2(16, 1.8f)) { Degrees = 20 },
        new(Glimlet.BoostInvincibility, 2.6f, new Vector2(12, 3.2f)) { Theirs = Glimlet.ProjectileMine, TheyFire = 0.5f },
        new(Glimlet.ShieldGhost, 4.1f, new Vector2(12.5f, 1.9f)) { Course = Tarnwick, At = "stand+85", Theirs = Glimlet.ProjectileRocket },
        new(Glimlet.ShieldVortex, 2.1f) { Course = Tarnwick, At = "start-138", HasThings = true, Lane = 4, Degrees = 200, Metres = 10, Above = 0.35f, Aim = -1 },
        new(Glimlet.ScreenEffectSoundwave, 3, new Vector2(-9, 3.8f)) { PlayerIsRival = true, FollowsRival = true, Degrees = 0, Metres = 9, Aim = 2 },
        new(Glimlet.ProjectileHoming, 2.2f, new Vector2(23, 4.4f)) { Manner = CharacterProfile.Aggressive, Mate = new Vector2(8, 3.3f), Lane = 2 },
        new(Glimlet.ProjectileLaser, 3.2f, new Vector2(24, 4.4f)) { Manner = CharacterProfile.Balanced, Mate = new Vector2(8, 2), At = "start-180", HasThings = true, Above = 0.42f },
        new(0, 2) { Manner = CharacterProfile.Competitive, Mate = new Vector2(22, 3), Course = "kelpmoor_track_Medium_exported", At = "start+98", HasThings = true, Degrees = 20, Metres = 15, Above = 0.45f, Aim = 4.5f },
        new(0, 2.6f, new Vector2(-21, 2.6f)) { Manner = CharacterProfile.Defensive, Mate = new Vector2(-7, 4.2f), At = "start+60", Lane = 2.6f, Theirs = Glimlet.ProjectileRocket, TheyFire = 1.2f, Degrees = 200, Metres = 17, Above = 0.5f, Aim = -5.5f },
        new(Glimlet.ProjectileRocket, 3.4f, new Vector2(28, 3)) { Manner = CharacterProfile.Supportive, Mate = new Vector2(9, 2), PlayerFires = 1.6f },
    ];

    /// <summary>What the film is about.</summary>
    public string Subject => Manner == 0 ? PowerUp.ToString() : Manner.ToString();

    public static Shot Of(string subject) =>
        All.FirstOrDefault(shot => shot.Subject == subject) ?? throw new MistakenCommandException($"no line of {nameof(Shot)}.cs says how to film {subject}");
}
