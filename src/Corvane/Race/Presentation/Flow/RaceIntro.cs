using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Shows who races whom and the road ahead, until the racers are counted in or the player presses a key.</summary>
public sealed class RaceIntro : CameraProxy
{
    /// <summary>The camera needs a second to come down behind the racer, and the numbers need three.</summary>
    private const long CountdownMilliseconds = 4100;

    private const long ShortestMilliseconds = 1500;

    private readonly IntroShot[] m_shots = [];
    private long m_start;
    private long m_end;
    private bool m_isRunning;
    private int m_shot;

    public override void UpdateTransform(float deltaTime)
    {
        if (SessionManager.CurrentSession is not { LocalPlayer: { } player } session || RaceCharactersManager.Instance.OrNull() is not { } racers
            || racers.GetDominantPlayerForTeam(player.TeamID) is not { } own)
        {
            return;
        }
        Character other = racers.GetDominantPlayerForTeam(player.TeamID == Team.TeamA ? Team.TeamB : Team.TeamA).OrNull() ?? own;
        Vector3 middle = (own.Transform.Position + other.Transform.Position) / 2;
        float time = Maths.Clamp01((session.FixedServerTimeMilliseconds - m_start) / (float)(m_end - m_start));
        int index = 0;
        while (index < m_shots.Length - 1 && time >= m_shots[index].m_share)
        {
            time -= m_shots[index++].m_share;
        }
        IntroShot shot = m_shots[index];
        if (m_isRunning && index > m_shot)
        {
            QXEventDispatch.GenerateEvent("OnRaceIntroShowsRoad");
        }
        m_shot = index;
        time = Maths.Clamp01(time / shot.m_share);
        Quaternion along = own.Transform.Rotation;
        Vector3 eye = Vector3.Transform(Vector3.Lerp(shot.m_from, shot.m_to, time), along);
        Transform.Position = middle + eye;
        Transform.Rotation = Maths.LookRotation(Vector3.Transform(Vector3.Lerp(shot.m_lookAtFrom, shot.m_lookAtTo, time), along) - eye);
    }

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest("OnEnterStarting", this);
        QXEventDispatch.RegisterInterest("OnEnterRunning", this);
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    protected override void Update()
    {
        if (!m_isRunning || SessionManager.CurrentSession is not { } session)
        {
            return;
        }
        if (Engine.Input.AnyKeyDown)
        {
            session.StartWithin(CountdownMilliseconds);
            End();
        }
        else if (session.FixedServerTimeMilliseconds >= m_end)
        {
            End();
        }
    }

    private void Event_OnEnterStarting()
    {
        Session session = SessionManager.CurrentSession!;
        (m_start, m_end) = (session.FixedServerTimeMilliseconds, session.StartTimeMilliseconds - CountdownMilliseconds);
        m_isRunning = true;
        if (m_end - m_start < ShortestMilliseconds)
        {
            End();
            return;
        }
        CameraStateMachine.Instance.OrNull()?.SetState(CameraStates.CustomCamera, this);
        QXEventDispatch.GenerateEvent("OnRaceIntroStarted");
    }

    private void Event_OnEnterRunning() => End();

    private void End()
    {
        if (m_isRunning)
        {
            m_isRunning = false;
            CameraStateMachine.Instance.OrNull()?.SetState(CameraStates.Following);
            QXEventDispatch.GenerateEvent("OnRaceIntroEnded");
        }
    }
}
