using System.Collections;
using Corvane.Data.Courses;
using Corvane.Meta.Tutorial;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Plays the game's music: one piece at a time, each fading out before the next begins on the next channel.</summary>
public sealed class MusicManager : Component
{
    /// <summary>Semitones by which the last lap's music is higher.</summary>
    private const int LastLapRises = 2;

    /// <summary>Seconds in which music of full volume fades on the way into a race.</summary>
    private const float RaceFadeSeconds = 1;

    private static MusicManager? s_instance;

    private readonly AudioSource[] m_audioChannels = [];
    private readonly AudioClip? m_titleCalloutClip;
    private readonly AudioClip? m_menuClip;
    private readonly AudioClip? m_raceResultsClip;
    private float m_crossfadeDurationSeconds = 0.4f;
    private float m_menuVolume = 0.7f;
    private float m_pauseForFinalLapVO = 0.66f;
    private float m_pauseForRaceEndVO;
    private int m_currentChannel;
    private Routine? m_transition;
    private Routine? m_fadeRoutine;
    private Routine? m_queuedMusic;
    private bool m_loopBegan;

    /// <summary>What plays, or will when the change to it is done.</summary>
    private AudioClip? m_wanted;

    /// <summary>The menus' music has given way to a race.</summary>
    private bool m_hasGivenWay;
    private bool m_owesTitle;
    private AudioClip? m_lapClip;
    private AudioClip? m_finalLapClip;
    private AudioClip? m_outroClip;
    private int m_zoneKey;

    /// <summary>The running game's music, or null.</summary>
    [AliveOrNull]
    public static MusicManager? Instance => s_instance.OrNull();

    private static bool IsFirstRaceDriven => FTUEManager.Instance.OrNull()?.IsPhaseComplete(FTUEPhase.FirstRace) == true;

    /// <summary>How much higher than in D major a sound is to be played that sings along with the race's music.</summary>
    public float KeyPitch => MathF.Pow(2, (m_zoneKey + (CurrentChannel.Clip == m_finalLapClip && m_finalLapClip != m_lapClip ? LastLapRises : 0)) / 12f);

    private AudioSource CurrentChannel => m_audioChannels[m_currentChannel];

    /// <summary>Goes on with the menus' music, whatever a race still wanted to play.</summary>
    public void PlayMenuMusic()
    {
        m_hasGivenWay = false;
        StopRoutine(m_queuedMusic);
        Transition(m_menuClip, 0, true, m_menuVolume);
    }

    /// <summary>Lets what plays fade on the way into a race.</summary>
    public void FadeOutForRace()
    {
        m_hasGivenWay = true;
        StopRoutine(m_transition);
        StopRoutine(m_queuedMusic);
        FadeCurrentTrackToDesiredVolume(RaceFadeSeconds, 0);
    }

    /// <summary>The race has not come about: the menus' music that has faded for it is back, and goes on where it is if it still plays.</summary>
    public void ResumeMenuMusic()
    {
        if (!m_hasGivenWay)
        {
            return;
        }
        if (CurrentChannel.Clip == m_menuClip && CurrentChannel.IsPlaying)
        {
            StopRoutine(m_transition);
            (m_hasGivenWay, m_wanted) = (false, m_menuClip);
            FadeCurrentTrackToDesiredVolume(RaceFadeSeconds, m_menuVolume);
        }
        else
        {
            PlayMenuMusic();
        }
    }

    /// <summary>Begins a race's music while it loads, as soon as the piece before has faded.</summary>
    public void PlayIntroMusic(TrackDefinition track)
    {
        m_loopBegan = false;
        StopRoutine(m_transition);
        StopRoutine(m_queuedMusic);
        LoadZone(track);
        m_wanted = track.ZoneMusicIntro;
        m_transition = StartRoutine(PlayAfterFade(track.ZoneMusicIntro));
    }

    /// <summary>Plays the zone's music from the start on; a race of one lap begins with that of the last lap.</summary>
    public void PlayLapMusic(int numberOfLaps)
    {
        if (numberOfLaps == 1)
        {
            StopRoutine(m_queuedMusic);
            PlayFinalLapMusic(false);
        }
        else if (!m_loopBegan)
        {
            StopRoutine(m_queuedMusic);
            m_loopBegan = true;
            Transition(m_lapClip, 0, true, 1);
        }
    }

    /// <param name="pause">Leaves a silence for the signal of the last lap.</param>
    public void PlayFinalLapMusic(bool pause) =>
        Transition(m_finalLapClip, pause ? m_pauseForFinalLapVO : 0, true, 1);

    /// <summary>Ends the race's music; that of the results follows by itself.</summary>
    public void PlayOutroMusic()
    {
        Transition(m_outroClip, m_pauseForRaceEndVO, false, 1);
        RoutineUtils.OnNextFrame(() => m_queuedMusic = StartRoutine(QueueNextClip(m_raceResultsClip, true)));
    }

    public void PlayPostRaceMusic()
    {
        if (CurrentChannel.Clip != m_raceResultsClip)
        {
            Transition(m_raceResultsClip, 0, true, m_menuVolume);
        }
    }

    /// <summary>Makes room for other sounds, or ends that.</summary>
    public void FadeCurrentTrackToDesiredVolume(float fadeTime, float targetVolume)
    {
        StopRoutine(m_fadeRoutine);
        m_fadeRoutine = StartRoutine(ChangeVolumeOfCurrentMusic(targetVolume, fadeTime));
    }

    /// <summary>Steps that fade a channel to a volume, and back again after a while if one is given.</summary>
    public IEnumerator ChangeVolumeOfCurrentMusic(float targetVolume, float fadeTime, float changeDuration = 0, float fadeTimeAfterDuration = 0, AudioSource? channel = null)
    {
        AudioSource source = channel.OrNull() ?? CurrentChannel;
        float startingVolume = source.Volume;
        if (fadeTime <= 0)
        {
            source.Volume = targetVolume;
            if (targetVolume == 0)
            {
                source.Stop();
            }
            yield break;
        }
        float remaining = Math.Abs(targetVolume - startingVolume), direction = targetVolume < startingVolume ? -1 : 1;
        while (remaining > 0)
        {
            float step = Math.Min(remaining, Time.Delta / fadeTime);
            source.Volume = Math.Clamp(source.Volume + (step * direction), 0, 1);
            remaining -= step;
            yield return null;
        }
        if (changeDuration > 0)
        {
            yield return new WaitForSeconds(changeDuration);
            yield return ChangeVolumeOfCurrentMusic(startingVolume, fadeTimeAfterDuration, channel: source);
        }
    }

    public void SwitchMusicInstantly(AudioClip? clip, bool loop, float volume)
    {
        AudioSource channel = CurrentChannel;
        m_wanted = clip;
        (channel.Clip, channel.Loop, channel.Volume) = (clip, loop, volume);
        channel.Play();
    }

    /// <summary>Calls out the game's name over the music.</summary>
    public void CorvaneCallout() => CurrentChannel.PlayOneShot(m_titleCalloutClip);

    protected override void Awake()
    {
        s_instance = this;
        QXEventDispatch.RegisterInterest(EventNames.InitialGameLoadComplete, this);
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    /// <summary>Unpacks the zone's long pieces while the race loads, and lets go of those of another zone.</summary>
    private void LoadZone(TrackDefinition track)
    {
        (AudioClip? oldLap, AudioClip? oldFinalLap) = (m_lapClip, m_finalLapClip);
        (m_lapClip, m_finalLapClip, m_outroClip, m_zoneKey) = (track.ZoneMusicLap, track.ZoneMusicFinalLap, track.ZoneMusicOutro, track.ZoneMusicKey);
        if (oldLap != m_lapClip)
        {
            Destroy(oldLap);
            Destroy(oldFinalLap);
        }
    }

    /// <summary>New players hear the way into their first race. The menus and the game's name wait until they come home from it.</summary>
    private void Event_InitialGameLoadComplete()
    {
        if (IsFirstRaceDriven)
        {
            SwitchMusicInstantly(m_menuClip, true, m_menuVolume);
            CorvaneCallout();
        }
        else
        {
            SwitchMusicInstantly(null, false, 0);
            m_owesTitle = true;
        }
        QXEventDispatch.RegisterInterest(EventNames.ShowHomePage, this);
    }

    private void Event_ShowHomePage()
    {
        if (m_wanted != m_menuClip)
        {
            PlayMenuMusic();
        }
        if (m_owesTitle && IsFirstRaceDriven)
        {
            m_owesTitle = false;
            StartRoutine(CallOutTitle());
        }
    }

    private IEnumerator CallOutTitle()
    {
        yield return m_transition;
        CorvaneCallout();
    }

    private IEnumerator PlayAfterFade(AudioClip? intro)
    {
        while (m_fadeRoutine is { IsDone: false })
        {
            yield return null;
        }
        Array.ForEach(m_audioChannels, static channel => channel.Stop());
        SwitchMusicInstantly(intro, false, 1);
    }

    /// <summary>Plays a piece as soon as the current one has ended, or the next one that has begun to follow it.</summary>
    private IEnumerator QueueNextClip(AudioClip? clip, bool loop)
    {
        while (m_transition is { IsDone: false } || CurrentChannel.IsPlaying)
        {
            yield return null;
        }
        Transition(clip, 0, loop, 1);
    }

    /// <summary>Changes to another piece. A change that is still under way gives way to this one.</summary>
    private void Transition(AudioClip? clip, float pause, bool loop, float volume)
    {
        StopRoutine(m_fadeRoutine);
        StopRoutine(m_transition);
        m_wanted = clip;
        m_transition = StartRoutine(TransitionInto(clip, pause, loop, volume));
    }

    /// <remarks>The pause is meant twice, once for each side of the signal that it is left for.</remarks>
    private IEnumerator TransitionInto(AudioClip? clip, float pause, bool loop, float targetVolume)
    {
        while (Array.Exists(m_audioChannels, static channel => channel is { IsPlaying: true, Volume: > 0 }))
        {
            foreach (AudioSource channel in m_audioChannels)
            {
                channel.Volume = Math.Max(0, channel.Volume - (Time.Delta / m_crossfadeDurationSeconds));
            }
            yield return null;
        }
        Array.ForEach(m_audioChannels, static channel => channel.Stop());
        if (pause > 0)
        {
            yield return new WaitForSeconds(pause * 2);
        }
        m_currentChannel = (m_currentChannel + 1) % m_audioChannels.Length;
        SwitchMusicInstantly(clip, loop, targetVolume);
    }
}
