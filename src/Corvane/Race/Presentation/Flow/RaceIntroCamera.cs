using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Shows who races whom and the road ahead, until the racers are counted in or the player presses a key.</summary>
public sealed class RaceIntroCamera : CameraCustom
{
    /// <summary>The camera needs a second to come down behind the racer, and the numbers need three.</summary>
    private const long CountdownMilliseconds = 4100;

    private const long ShortestMilliseconds = 1500;

    /// <summary>In a picture that is narrower for its height the rivals' leader would stand half outside.</summary>
    private const float NarrowestAspect = 1;

    private readonly IntroShot[] m_shots = [];
    private long m_start;
    private long m_end;
    private float m_usualFieldOfView;

    /// <summary>The shot that was told of last; none as long as the loading screen covers it.</summary>
    private IntroShot? m_shot;

    public override void UpdateTransform(float deltaTime)
    {
        if (RaceScene.Session is not { LocalPlayer: { } player } session || RaceScene.Racers.GetDominantPlayerForTeam(player.TeamID) is not { } own)
        {
            return;
        }
        Character other = RaceScene.Racers.GetDominantPlayerForTeam(player.TeamID == Team.TeamA ? Team.TeamB : Team.TeamA).OrNull() ?? own;
        Vector3 middle = (own.Transform.Position + other.Transform.Position) / 2;
        float time = m_start == 0 ? 0 : Maths.Clamp01((session.FixedServerTimeMilliseconds - m_start) / (float)(m_end - m_start));
        int index = 0;
        while (index < m_shots.Length - 1 && time >= m_shots[index].m_share)
        {
            time -= m_shots[index++].m_share;
        }
        IntroShot shot = m_shots[index];
        if (m_start != 0 && m_shot != shot)
        {
            m_shot = shot;
            QXEventDispatch.GenerateEvent(EventNames.OnRaceIntroShot, shot);
        }
        time = Maths.Clamp01(time / shot.m_share);
        // the shots are told for the team on the left; who stands on the right has the rivals on the other side
        Vector3 side = session.RaceMode == RaceMode.Team2P && player.TeamID == Team.TeamB ? new Vector3(-1, 1, 1) : Vector3.One;
        Quaternion along = own.Transform.Rotation;
        Vector3 eye = Vector3.Transform(Vector3.Lerp(shot.m_from, shot.m_to, time) * side, along);
        setFieldOfView(CameraController.Instance!.MainCamera!.Widen(m_usualFieldOfView, NarrowestAspect));
        Transform.Position = middle + eye;
        Transform.Rotation = Maths.LookRotation(Vector3.Transform(Vector3.Lerp(shot.m_lookAtFrom, shot.m_lookAtTo, time) * side, along) - eye);
    }

    protected override void Awake() => m_usualFieldOfView = getFieldOfView;

    protected override void OnEnable()
    {
        m_end = RaceScene.Session.StartTimeMilliseconds - CountdownMilliseconds;
        Activate();
        QXEventDispatch.RegisterInterest(EventNames.OnRaceReadyToStart, this);
        QXEventDispatch.GenerateEvent(EventNames.OnRaceIntroStarted);
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    protected override void Update()
    {
        Session session = RaceScene.Session;
        if (Engine.Input.AnyKeyDown)
        {
            session.StartWithin(CountdownMilliseconds);
            End();
        }
        else if (session.IsRunning || session.FixedServerTimeMilliseconds >= m_end)
        {
            End();
        }
    }

    /// <summary>Where others were slow to load, there may be no time left for a look around.</summary>
    private void Event_OnRaceReadyToStart()
    {
        m_start = RaceScene.Session.FixedServerTimeMilliseconds;
        if (m_end - m_start < ShortestMilliseconds)
        {
            End();
        }
    }

    private void End()
    {
        Enabled = false;
        CameraStateMachine.Instance!.SetState(CameraStates.Following);
        QXEventDispatch.GenerateEvent(EventNames.OnRaceIntroEnded);
    }
}
