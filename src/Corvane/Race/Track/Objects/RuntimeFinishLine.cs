using System.Collections;
using Corvane.Meta.Tutorial;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>The line that ends laps and, after the last one, a racer's race. Whoever leads a team home first takes the ruby above it.</summary>
public sealed class RuntimeFinishLine : Touchable<RuntimeFinishLine>
{
    private readonly SceneObject? m_ruby;
    private readonly SceneObject? m_rubyCollectEffect;
    private readonly float m_rubyCollectEffectDelay = 1;
    private readonly float m_activateFinishLineDelay = 1;
    private readonly AudioClip? m_finishFirst;
    private readonly AudioClip? m_finishGeneric;
    private readonly AudioClip? m_rubyCollect;
    private readonly SceneObject? m_finishLineBanner;
    private RuntimeCameraTrigger? m_finishCameraTrigger;
    private bool m_rubyEffectTriggered;

    /// <summary>Comes when a finish line starts.</summary>
    public static event Action<RuntimeFinishLine>? OnFinishLineLoaded;

    /// <summary>Hangs out the banner of the last lap, once the player is past the line.</summary>
    public void TriggerFinishLineBanner() => Begin(ShowLater(m_activateFinishLineDelay, m_finishLineBanner));

    /// <summary>Ends the race of a racer that this device simulates.</summary>
    /// <param name="character">Who is home.</param>
    /// <param name="time">The race clock on the line, if that was not just now.</param>
    public void TriggerEndOfRace(CharacterBase character, long? time = null)
    {
        bool isPlayer = character.IsFriendlyDominant;
        character.ActivateAudio(m_rubyEffectTriggered ? m_finishGeneric : m_finishFirst);
        if (!m_rubyEffectTriggered && character.IsDominant)
        {
            m_rubyEffectTriggered = true;
            TriggerRubyEffect(character);
        }
        character.OnCharacterFinished();
        if (isPlayer)
        {
            MusicManager.Instance.OrNull()?.PlayOutroMusic();
        }
        Session session = RaceScene.Session;
        session.PlayerFinished(character.CharacterSessionIndex, time ?? session.FixedServerTimeMilliseconds);
        CameraThrob.Throb(1);
        if (isPlayer)
        {
            m_finishCameraTrigger.OrNull()?.Activate();
        }
    }

    /// <summary>Lets a racer take the ruby, a little after it crossed the line.</summary>
    public void TriggerRubyEffect(CharacterBase character) => Begin(TakeRuby(character));

    protected override void Start()
    {
        m_finishCameraTrigger = m_finishCameraTrigger.OrNull() ?? (Transform.Parent.OrNull() ?? Transform).SceneObject.GetComponentInChildren<RuntimeCameraTrigger>(true);
        OnFinishLineLoaded?.Invoke(this);
        QXEventDispatch.RegisterInterest(EventNames.StartRunning, this);
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    /// <summary>A new player's very first race has but one lap.</summary>
    private void Event_StartRunning()
    {
        if (FTUEManager.Instance.OrNull()?.IsPhaseActive(FTUEPhase.FirstRace) == true)
        {
            TriggerFinishLineBanner();
        }
    }

    /// <summary>Whoever leaves a race may cross the line once more when it has gone already.</summary>
    private void Begin(IEnumerator steps)
    {
        if (SceneObject.ActiveInHierarchy)
        {
            StartRoutine(steps);
        }
    }

    private static IEnumerator ShowLater(float delay, SceneObject? thing)
    {
        yield return new WaitForSeconds(delay);
        thing.OrNull()?.SetActive(true);
    }

    private IEnumerator TakeRuby(CharacterBase character)
    {
        yield return ShowLater(m_rubyCollectEffectDelay, m_rubyCollectEffect);
        m_ruby.OrNull()?.SetActive(false);
        character.ActivateAudio(m_rubyCollect);
    }
}
