namespace Engine;

/// <summary>Plays sounds, from its object's place or from everywhere.</summary>
public sealed class AudioSource : Component
{
    /// <summary>Loops that are fainter than this go on unheard and leave their voice to others.</summary>
    private const float Faint = 0.001f;

    private static readonly List<AudioSource> s_sounding = [];

    private readonly List<Playing> m_shots = new(16);
    private Playing m_playing;
    private AudioClip? m_lastShot;
    private long m_lastShotFrame;
    private bool m_isLooping;
    private float m_loopTime;

    public AudioClip? Clip { get; set; }

    public bool Loop { get; set; }

    public float Volume { get; set; } = 1;

    /// <summary>How fast it plays: 2 is an octave higher.</summary>
    public float Pitch { get; set; } = 1;

    /// <summary>0 sounds alike everywhere, 1 comes from the object's place.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>Metres up to which a sound with a place is at its loudest.</summary>
    public float MinDistance { get; set; } = 6;

    /// <summary>Metres beyond which it is not heard.</summary>
    public float MaxDistance { get; set; } = 120;

    /// <summary>Goes on while the listener is paused, as music and menus do.</summary>
    public bool IgnoresPause { get; set; }

    /// <summary>The fader of the <see cref="AudioMixer"/> that it runs through.</summary>
    public string Fader { get; set; } = "sfxVolume";

    public bool PlayOnAwake { get; set; }

    public bool IsPlaying => m_isLooping || m_playing.Sounds;

    private bool IsPaused => AudioListener.Paused && !IgnoresPause;

    /// <summary>Seconds into the clip.</summary>
    public float Time => m_playing.Sounds ? m_playing.Voice.Time : m_isLooping ? m_loopTime : 0;

    /// <summary>Plays the clip from its beginning, in place of what the source plays now.</summary>
    public void Play()
    {
        Stop();
        if (Clip is null)
        {
            return;
        }
        m_playing = Begin(Clip, Loop, Volume, Pitch);
        (m_isLooping, m_loopTime) = (Loop, 0);
        Join();
    }

    /// <summary>Plays a further sound on top; it ends by itself and keeps the volume and pitch that it began with, each times the source's own.</summary>
    public void PlayOneShot(AudioClip? clip, float volume = 1, float pitch = 1)
    {
        if (clip is null || !IsActiveAndEnabled || (clip == m_lastShot && m_lastShotFrame == Engine.Time.FrameNumber))
        {
            return;                                            // the same twice at once would only be twice as loud
        }
        (m_lastShot, m_lastShotFrame) = (clip, Engine.Time.FrameNumber);
        m_shots.Add(Begin(clip, false, volume * Volume, Pitch * pitch));
        Join();
    }

    /// <summary>Ends what <see cref="Play"/> began.</summary>
    public void Stop()
    {
        m_playing.Stop();
        (m_playing, m_isLooping) = (default, false);
    }

    /// <summary>Brings all sources in line with their places and settings, once a frame.</summary>
    internal static void UpdateAll()
    {
        for (int i = s_sounding.Count - 1; i >= 0; i--)
        {
            if (!s_sounding[i].Refresh())
            {
                s_sounding.RemoveAt(i);
            }
        }
    }

    internal static void Reset() => s_sounding.Clear();

    protected internal override void OnEnable()
    {
        if (PlayOnAwake)
        {
            Play();
        }
    }

    protected internal override void OnDisable()
    {
        Stop();
        foreach (Playing shot in m_shots)
        {
            shot.Stop();
        }
        m_shots.Clear();
    }

    private void Join()
    {
        if (!s_sounding.Contains(this))
        {
            s_sounding.Add(this);
        }
    }

    /// <summary>False once nothing of it sounds any more.</summary>
    private bool Refresh()
    {
        (float left, float right) = Loudness();
        if (m_isLooping)
        {
            KeepLooping((left + right) * Volume);
        }
        Set(m_playing with { Volume = Volume, Pitch = Pitch }, left, right);
        for (int i = m_shots.Count - 1; i >= 0; i--)
        {
            Set(m_shots[i], left, right);
            if (!m_shots[i].Sounds)
            {
                m_shots.RemoveAt(i);
            }
        }
        return IsPlaying || m_shots.Count > 0;
    }

    /// <summary>A loop gives its voice away while it is not heard, and comes back where it would be by then.</summary>
    private void KeepLooping(float loudness)
    {
        if (m_playing.Sounds)
        {
            m_loopTime = m_playing.Voice.Time;
            if (loudness < Faint)
            {
                m_playing.Stop();
                m_playing = default;
            }
            return;
        }
        m_loopTime = IsPaused ? m_loopTime : (m_loopTime + (Engine.Time.UnscaledDelta * Pitch)) % Clip!.Length;
        if (loudness >= Faint)
        {
            m_playing = Begin(Clip!, true, Volume, Pitch, m_loopTime);
        }
    }

    /// <summary>Starts a sound; when there is no voice left for it, it is over at once.</summary>
    private Playing Begin(AudioClip clip, bool loop, float volume, float pitch, float from = 0)
    {
        (float left, float right) = Loudness();
        if (SoundOutput.Mixer.Take((left + right) * volume) is not { } voice)
        {
            return default;
        }
        var playing = new Playing(voice, 0, volume, pitch);
        SetVoice(playing, left, right);
        return playing with { Turn = voice.Start(clip, loop, from) };
    }

    private void Set(in Playing playing, float left, float right)
    {
        if (playing.Sounds)
        {
            SetVoice(playing, left, right);
        }
    }

    private void SetVoice(in Playing playing, float left, float right)
    {
        float volume = Math.Max(0, playing.Volume);
        (playing.Voice.Left, playing.Voice.Right) = (left * volume, right * volume);
        (playing.Voice.Pitch, playing.Voice.Paused) = (Math.Clamp(playing.Pitch, 0, 8), IsPaused);
    }

    /// <summary>How loud a sound of full volume from here is in each ear.</summary>
    private (float Left, float Right) Loudness()
    {
        float volume = AudioMixer.GainOf(Fader);
        if (SpatialBlend <= 0 || AudioListener.Current is not { } ears)
        {
            return (volume, volume);
        }
        Vector3 way = ears.Transform.InverseTransformDirection(Transform.Position - ears.Transform.Position);
        float distance = way.Length();
        float near = MinDistance / Math.Max(distance, MinDistance) * Math.Clamp((MaxDistance - distance) / (MaxDistance * 0.25f), 0, 1);
        volume *= float.Lerp(1, near, SpatialBlend);

        // sounds close by come from both sides; equal power keeps them as loud on their way across
        float side = distance < 0.01f ? 0 : way.X / distance * Math.Min(1, distance / MinDistance) * 0.8f * SpatialBlend;
        return (volume * MathF.Sqrt(1 - side), volume * MathF.Sqrt(1 + side));
    }

    /// <summary>One sound on a voice. The voice may have gone on to another sound since.</summary>
    private readonly record struct Playing(Voice Voice, int Turn, float Volume, float Pitch)
    {
        public bool Sounds => Voice is not null && Voice.Plays(Turn);

        public void Stop()
        {
            if (Sounds)
            {
                Voice.Stop();
            }
        }
    }
}
