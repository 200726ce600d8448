/*
 * Runs the rings of all streaks that Add has registered. Each Update first works out the way of
 * every racer and the camera's depth, then passes each ring of the streaks near the player through
 * UpdateRing, which handles regrowth, magnets and collection in that order. Rings that are to be
 * seen go through Show to the renderer, as do those of a RingExplosion. Magnets only mark rings
 * here; later updates move them.
 */
using Corvane.Race.Net;
using Corvane.Race.Simulation;

namespace Corvane.Race.Track;

/// <summary>Lets racers take the rings of a track. Only files of rings near the player are at work.</summary>
public sealed class TrackRingManager : Component
{
    private const float RespawnTime = 0.17f;
    private const float RespawnDelay = 0.17f;

    /// <summary>Longer than for rings that were driven through: a magnet would take the same ones again at once.</summary>
    private const float MagnetRespawnDelay = 2;
    private const int MostRacers = 8;

    private readonly float m_collectionRadiusRange = 1.5f;
    /// <summary>
    /// A ring passed between two frames counts only if the racer is now within this range of it, so
    /// a racer set down far away does not sweep up what lies between. A ring 2 behind and 1 aside
    /// is still taken, as 1 is less than the radius of 1.5.
    /// </summary>
    private readonly float m_teleportCheckRange = 6;
    private readonly List<RingStreak> m_streakList = [];
    private readonly Vector3[] m_characterCurrentCollisionPositions = new Vector3[MostRacers];
    private readonly Vector3[] m_characterPreviousCollisionPositions = new Vector3[MostRacers];
    private TrackRing3DRendering? m_ringRendering;
    private Vector3 m_cameraForward;
    /// <summary>
    /// Until a camera is found, the forward vector is zero and every depth is 0, so this lowest
    /// value lets all rings through.
    /// </summary>
    private float m_cameraDepth = float.MinValue;

    public IReadOnlyList<RingStreak> StreakList => m_streakList;

    internal void Add(RingStreak streak) => m_streakList.Add(streak);

    /// <summary>Shows a ring in this frame, unless it is behind the camera.</summary>
    public void Show(Ring ring)
    {
        // Measured along the view from the world's origin, as is the camera's depth: with the
        // camera at z 10 looking along +Z, a ring at z 25 is shown and one at z 4 is not.
        ring.SortingZValue = Vector3.Dot(m_cameraForward, ring.Position);
        if (ring.SortingZValue >= m_cameraDepth)
        {
            m_ringRendering.OrNull()?.AddRing(ring);
        }
    }

    /// <summary>Draws all rings near a racer to it.</summary>
    public void MagnetizeRingsAtDistanceFromCharacter(CharacterBase character, float distanceSqr, float attractionTime, float circleTime)
    {
        if (RaceScene.Player is not { } player)
        {
            return;
        }
        foreach (RingStreak streak in m_streakList)
        {
            // Measured from the player even when another racer has the magnet, since Update moves
            // only rings of these streaks; one marked elsewhere would hang still.
            if (!streak.IsNear(player.CurrentPosition))
            {
                continue;
            }
            foreach (Ring ring in streak.RingPoints)
            {
                // The distance comes in squared, so 10 metres are passed as 100. A ring already
                // drawn in stays with its first racer, and one still growing back is left alone.
                if (!ring.Magnetised && ring.RespawnTimer <= 0 && Vector3.DistanceSquared(ring.Position, character.CurrentPosition) < distanceSqr)
                {
                    ring.Magnetize(character, attractionTime, circleTime);
                }
            }
        }
    }

    protected override void Awake() => m_ringRendering = GetComponent<TrackRing3DRendering>();

    protected override void Update()
    {
        if (RaceScene.Player is not { } player)
        {
            return;
        }
        IReadOnlyList<Character> racers = RaceScene.Racers.Characters;
        // Must come before the rings are updated, as UpdateRing reads these places by the racer's
        // index.
        FindCollisionPositions(racers);
        bool racing = RaceScene.Session is { GameState: >= Session.GameStateType.Running } && !TimeScaler.IsTimePaused();
        if (Camera.Main is { } camera)
        {
            m_cameraForward = camera.Transform.Forward;
            m_cameraDepth = Vector3.Dot(m_cameraForward, camera.Transform.Position);
        }
        foreach (RingStreak streak in m_streakList)
        {
            if (!streak.IsNear(player.CurrentPosition))
            {
                continue;
            }
            foreach (Ring ring in streak.RingPoints)
            {
                // Before the start and while time is paused, rings are shown but neither move,
                // grow nor get taken.
                if (!racing || UpdateRing(ring, racers))
                {
                    Show(ring);
                }
            }
        }
    }

    /// <summary>The way of each racer in this frame, from behind its last place to ahead of its new one.</summary>
    private void FindCollisionPositions(IReadOnlyList<Character> racers)
    {
        float reach = CharacterDefaultParameters.Instance!.ColliderSphereRadius;
        for (int i = 0; i < Math.Min(racers.Count, MostRacers); i++)
        {
            Character racer = racers[i];
            // The collider's radius lengthens the way at both ends, so even a racer at rest covers
            // twice that radius.
            m_characterCurrentCollisionPositions[i] = racer.CurrentPosition + (Vector3.Transform(Vector3.UnitZ, racer.CurrentRotation) * reach);
            m_characterPreviousCollisionPositions[i] = racer.PreviousPosition - (Vector3.Transform(Vector3.UnitZ, racer.PreviousRotation) * reach);
        }
    }

    /// <summary>Moves a ring on and gives it to the racer that takes it; true when it is there to be seen.</summary>
    private bool UpdateRing(Ring ring, IReadOnlyList<Character> racers)
    {
        if (!ring.UpdateRespawn(RespawnTime))
        {
            return false;
        }
        CharacterBase? collector = null;
        if (ring.MagnetTarget is { } target)
        {
            if (!ring.UpdateMagnetism())
            {
                // This clears MagnetTarget, so the racer to be paid is the one held in target.
                ring.Demagnetize(MagnetRespawnDelay);
                collector = target;
            }
        }
        else
        {
            for (int i = 0; i < Math.Min(racers.Count, MostRacers) && ring.Active && collector == null; i++)
            {
                // The ghost test has to come first, because CheckCollection itself takes the ring.
                // If two racers reach it in one frame, the earlier in the list gets it.
                if (!racers[i].Params.GhostPowerupActive && ring.CheckCollection(m_characterCurrentCollisionPositions[i], m_characterPreviousCollisionPositions[i], m_collectionRadiusRange, m_teleportCheckRange))
                {
                    collector = racers[i];
                }
            }
        }
        if (collector != null)
        {
            collector.CollectRing();
            return false;
        }
        // A ring driven through comes here one frame after it was taken, with scale 0 and no timer
        // running. The timer starts at 0.34: the ring is hidden down to 0.17, then grows, and can
        // be taken again once it is past half size.
        if (ring.Scale == 0)
        {
            ring.RespawnTimer = RespawnDelay + RespawnTime;
            return false;
        }
        return true;
    }
}
