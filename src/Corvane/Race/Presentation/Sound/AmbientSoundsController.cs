using System.Collections;
using Corvane.Race.Net;
using Corvane.Race.Track;

namespace Corvane.Race.Presentation;

/// <summary>Lets the sounds of a place rise when its race begins, and fall when the player is through.</summary>
public sealed class AmbientSoundsController : Component
{
    private const string Fader = "ambience";
    private const float CrowdReach = 90;

    private readonly Dictionary<string, float> m_audioMixerGroups = [];
    private AudioSource[] m_ambientSources = [];
    private AnimationCurve m_fadeIn = AnimationCurve.EaseInOut(0, 0, 2, 1);
    private AnimationCurve m_fadeOut = AnimationCurve.EaseInOut(0, 1, 3, 0);
    private float m_minVolumeValue = -80;

    /// <summary>Gives a course its air, its water or its town, and a voice to the crowd on its stands.</summary>
    public static void Build(Course course, Transform parent)
    {
        var sounds = new SceneObject("ambience", parent);
        List<AudioSource> sources = [Add(sounds, AmbienceOf(course.Zone))];
        foreach (SceneryThing stand in course.Scenery().Where(thing => thing.Model == "stand"))
        {
            var place = new SceneObject("crowd", sounds.Transform);
            place.Transform.Position = new Vector3((float)stand.X, (float)stand.Height, (float)stand.Z);
            AudioSource crowd = Add(place, "ambience_crowd");
            (crowd.SpatialBlend, crowd.MinDistance, crowd.MaxDistance) = (1, 12, CrowdReach);
            sources.Add(crowd);
        }
        sounds.AddComponent<AmbientSoundsController>().m_ambientSources = [.. sources];
    }

    protected override void Awake()
    {
        AudioMixer.SetGroup(Fader, "sfxVolume");
        foreach (AudioSource source in m_ambientSources)
        {
            if (m_audioMixerGroups.TryAdd(source.Fader, AudioMixer.GetFloat(source.Fader)))
            {
                AudioMixer.SetFloat(source.Fader, m_minVolumeValue);
            }
        }
        QXEventDispatch.RegisterInterest(EventNames.OnRacerFinishedRace, this);
    }

    protected override void Start() => FadeAudio(m_fadeIn);

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        ResetAudioMixerLevels();
    }

    private static AudioSource Add(SceneObject place, string sound)
    {
        AudioSource source = place.AddComponent<AudioSource>();
        (source.Clip, source.Loop, source.Fader, source.PlayOnAwake) = (Resources.Load<AudioClip>(sound), true, Fader, true);
        return source;
    }

    private static string AmbienceOf(string zone) => zone switch
    {
        "kelpmoor" => "ambience_water",
        "sorbana" or "brackenfall" => "ambience_leaves",
        "tarnwick" => "ambience_town",
        "mirevale" => "ambience_night",
        _ => "ambience_wind",
    };

    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        if (sessionIndex == RaceScene.Session.PlayerIndex)
        {
            FadeAudio(m_fadeOut);
        }
    }

    /// <summary>Leaves the mixer as it was before the track.</summary>
    private void ResetAudioMixerLevels()
    {
        foreach ((string group, float level) in m_audioMixerGroups)
        {
            AudioMixer.SetFloat(group, level);
        }
    }

    private void FadeAudio(AnimationCurve curve)
    {
        foreach ((string group, float level) in m_audioMixerGroups)
        {
            StartRoutine(FadeAudioGroup(group, curve, level));
        }
    }

    private IEnumerator FadeAudioGroup(string group, AnimationCurve curve, float level)
    {
        for (float time = 0; time < curve.LastTime; time += Time.Delta)
        {
            AudioMixer.SetFloat(group, float.Lerp(m_minVolumeValue, level, Maths.Clamp01(curve.Evaluate(time))));
            yield return null;
        }
        AudioMixer.SetFloat(group, float.Lerp(m_minVolumeValue, level, Maths.Clamp01(curve.Evaluate(curve.LastTime))));
    }
}
