using System.Collections;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Stages the racers at a moment of the race: a camera of its own, and events that each act on some of them at their time.</summary>
public abstract class RaceEventFlow : Component
{
    /// <summary>As the index of an event: all racers, or all of its team.</summary>
    private const int All = -1;

    private readonly SceneObject? m_cameraLocal;
    private readonly SceneObject? m_cameraHost;
    private readonly SceneObject? m_cameraFourPlayer;
    private readonly SceneObject? m_cameraFourPlayerAnticlockwise;
    private readonly SceneObject? m_cameraTimeTrial;
    private readonly IntroEvent[] m_events = [];
    private readonly IntroEvent[] m_eventsFourPlayerMode = [];
    private readonly IntroEvent[] m_eventsTimeTrial = [];
    private readonly List<SceneObject> m_sceneObjectsToDestroy = [];
    private IntroEvent[] m_activeEvents = [];
    private TargetType m_target;
    private Team m_team;
    private int m_index = All;
    private bool m_areTeamsSwapped;
    private double m_startTime;

    public enum TargetType { None, Players, Teammates }

    /// <summary>From the preparation to the end. Clearing it ends the flow; what has not happened by then does not happen any more.</summary>
    public bool IsActive { get; set; }

    /// <summary>Why the flow hides racers.</summary>
    protected abstract CharacterBase.VisibleFlag VisibleFlag { get; }

    private float FlowTime => (float)(Time.Now - m_startTime);

    /// <summary>Chooses camera and events by the kind of race.</summary>
    public void InitFlow()
    {
        Session session = RaceScene.Session;
        (m_target, m_index) = (TargetType.None, All);
        m_sceneObjectsToDestroy.Clear();
        Team own = session.LocalPlayer?.TeamID ?? Team.TeamA;
        (m_activeEvents, SceneObject? camera, Team team) = session.RaceMode switch
        {
            RaceMode.Solo4P => (m_eventsFourPlayerMode, session.Track!.Clockwise ? m_cameraFourPlayer : m_cameraFourPlayerAnticlockwise, Team.TeamA),
            RaceMode.TimeTrial1P => (m_eventsTimeTrial, m_cameraTimeTrial, own),
            RaceMode.Team2P => (m_events, own == Team.TeamA ? m_cameraLocal : m_cameraHost, own),
            _ => throw new NotSupportedException($"Race mode '{session.RaceMode}' not supported."),
        };
        m_areTeamsSwapped = session.RaceMode == RaceMode.Team2P && own != Team.TeamA;
        m_activeEvents = [.. m_activeEvents.OrderBy(one => one.m_time)];
        IsActive = true;
        if (camera.OrNull() is { } template)
        {
            SpawnAtLeader(template, team).OrNull()?.GetComponentInChildren<TimelinePlayer>(true).OrNull()?.Play();
        }
    }

    /// <summary>Lets the events happen, each at its time from now.</summary>
    public void StartFlow() => StartRoutine(RunEvents());

    /// <summary>Takes away what was staged. Every racer is seen again.</summary>
    public void StopFlow()
    {
        IsActive = false;
        foreach (Character racer in RaceScene.Racers.Characters)
        {
            racer.SetVisible(true, VisibleFlag);
        }
        foreach (SceneObject spawned in m_sceneObjectsToDestroy)
        {
            if (spawned != null)
            {
                Destroy(spawned);
            }
        }
        m_sceneObjectsToDestroy.Clear();
        SceneObject.SetActive(false);
    }

    public void TriggerAnimation(string trigger) => ForEachTarget(racer => racer.AnimationController.SetTrigger(trigger));

    public void TriggerGreeting() => ForEachTarget(racer => DriverVoices.Instance!.Greet(racer));

    public void TriggerAudioClip(AudioClip clip) => ForEachTarget(racer => racer.ActivateAudio(clip));

    public void TriggerParticleEffect(ParticleSystem template) => ForEachTarget(racer =>
    {
        ParticleSystem effect = Instantiate(template, racer.Transform);
        ParticleManager.Instance.OrNull()?.PlayAndTrackParticle(effect, priorityEffect: false);
        racer.Emitters.Attach(CharacterEmitters.Location.Character, effect.Transform);
    });

    public void TriggerCharacterActive(bool active) => ForEachTarget(racer => racer.SetVisible(active, VisibleFlag));

    public void TriggerCharacterIndicator(bool active) => ForEachTarget(racer => racer.SetIndicatorVisible(active));

    /// <summary>Puts another camera at the leader of the player's team.</summary>
    public void TriggerCameraTemplate(SceneObject template) => SpawnAtLeader(template, RaceScene.Session.LocalPlayer!.TeamID);

    /// <summary>Switches on what lies below every object with a tag.</summary>
    public void EnableTaggedSceneObjects(string tag)
    {
        List<Transform> all = [];
        Scenes.FindComponents(includeInactive: true, all);
        foreach (Transform tagged in all.Where(one => one.SceneObject.Tag == tag))
        {
            foreach (Transform child in tagged.Children)
            {
                child.SceneObject.SetActive(true);
            }
        }
    }

    /// <summary>Lets all racers wait unseen until an event shows them.</summary>
    protected void HideRacers()
    {
        foreach (Character racer in RaceScene.Racers.Characters)
        {
            racer.SetVisible(false, VisibleFlag);
        }
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private IEnumerator RunEvents()
    {
        m_startTime = Time.Now;
        foreach (IntroEvent next in m_activeEvents)
        {
            while (IsActive && FlowTime < next.m_time)
            {
                yield return null;
            }
            if (!IsActive)
            {
                break;
            }
            (m_target, m_team, m_index) = (next.m_target, TeamOf(next), next.m_index);
            next.m_event.Invoke();
        }
        while (IsActive)
        {
            yield return null;
        }
        StopFlow();
    }

    /// <summary>The first team of an authored event is always the player's own.</summary>
    private Team TeamOf(IntroEvent one) => (m_areTeamsSwapped, one.m_team) switch
    {
        (true, Team.TeamA) => Team.TeamB,
        (true, Team.TeamB) => Team.TeamA,
        _ => one.m_team,
    };

    private SceneObject? SpawnAtLeader(SceneObject template, Team team)
    {
        if (RaceScene.Racers.GetDominantPlayerForTeam(team) is not { } leader)
        {
            return null;
        }
        SceneObject spawned = Instantiate(template, leader.Transform);
        m_sceneObjectsToDestroy.Add(spawned);
        return spawned;
    }

    private void ForEachTarget(Action<Character> act)
    {
        foreach (Character racer in RaceScene.Racers.Characters)
        {
            if (IsTarget(racer))
            {
                act(racer);
            }
        }
    }

    private bool IsTarget(Character racer) => m_target switch
    {
        TargetType.Players => m_index is All || racer.CharacterSessionIndex == m_index,
        TargetType.Teammates => racer.SessionPlayer!.TeamID == m_team && (m_index is All || racer.SessionPlayer.IndexInTeam == m_index),
        _ => false,
    };
}
