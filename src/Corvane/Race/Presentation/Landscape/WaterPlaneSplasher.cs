using Corvane.Race.Net;
using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Lets water splash under racers that drive through it. The object lies at the height of the water.</summary>
public sealed class WaterPlaneSplasher : Component
{
    private readonly SceneObject m_splashPrefab = null!;

    /// <summary>So far above the water wheels still touch it.</summary>
    private readonly float m_paddlingTopHeight = 0.2f;

    /// <summary>So long a splash goes on after a racer has left the water, so that one who hops does not make it flicker.</summary>
    private readonly float m_cooldownTime = 1;
    private SplashTracker[] m_splashes = [];

    protected override void LateUpdate()
    {
        if (!RaceScene.IsOn)
        {
            return;                                                         // the land is looked at without a race, too
        }
        RaceCharactersManager racers = RaceScene.Racers;
        if (m_splashes.Length < racers.Characters.Count)
        {
            m_splashes = [.. m_splashes, .. racers.Characters.Skip(m_splashes.Length).Select(racer => new SplashTracker(racer, Make()))];
        }
        foreach (SplashTracker splash in m_splashes)
        {
            Update(splash, RaceScene.Session);
        }
    }

    private SceneObject Make()
    {
        SceneObject splash = Instantiate(m_splashPrefab, Transform);
        splash.SetActive(false);
        return splash;
    }

    private void Update(SplashTracker splash, Session session)
    {
        if (!IsAlive(splash.Racer))
        {
            return;
        }
        Vector3 place = splash.Racer.Transform.Position;
        bool isInWater = place.Y - Transform.Position.Y < m_paddlingTopHeight && session.GetPlayer(splash.Racer.CharacterSessionIndex) is not { FinishedRace: true };
        splash.TimeLeft = isInWater ? m_cooldownTime : splash.TimeLeft - Time.Delta;
        splash.Effect.SetActive(splash.TimeLeft > 0);
        splash.Effect.Transform.Position = place with { Y = Transform.Position.Y };
        splash.Effect.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(splash.Racer.Transform.Forward.X, splash.Racer.Transform.Forward.Z));
    }

    private sealed class SplashTracker(Character racer, SceneObject effect)
    {
        public Character Racer => racer;

        public SceneObject Effect => effect;

        /// <summary>Seconds.</summary>
        public float TimeLeft { get; set; }
    }
}
