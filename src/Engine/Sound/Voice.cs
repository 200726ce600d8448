namespace Engine;

/// <summary>
/// One sound on its way to the loudspeaker. The game's thread sets it up and says what it should be like; the sound thread alone moves it
/// on. They share plain fields, no locks: whoever the state belongs to may write the rest.
/// </summary>
internal sealed class Voice
{
    private volatile bool m_isPlaying;
    private volatile bool m_isStopping;
    private int m_turn;
    private short[] m_samples = [];

    /// <summary>The clip whose samples are still being read.</summary>
    private AudioClip? m_reading;
    private SoundStream? m_stream;
    private int m_mask;
    private int m_channels;
    private int m_length;
    private int m_frames;
    private bool m_loop;
    private double m_position;
    private float m_left;
    private float m_right;
    private double m_step;

    public bool IsFree => !m_isPlaying;

    /// <summary>How loud it is to be on the left; reached in a straight line over the next buffer.</summary>
    public float Left { get; set; }

    public float Right { get; set; }

    /// <summary>How fast it is to run; 1 is as recorded.</summary>
    public float Pitch { get; set; }

    /// <summary>Fades out and stands still until it is told to go on.</summary>
    public bool Paused { get; set; }

    /// <summary>Seconds into the clip.</summary>
    public float Time => (float)(m_position % Math.Max(1, m_length) / AudioClip.Rate);

    /// <summary>Begins a sound with the loudness and pitch that are set. The returned number tells this sound from later ones on the same voice.</summary>
    public int Start(AudioClip clip, bool loop, float from)
    {
        (m_channels, m_length, m_frames, m_loop) = (clip.Channels, clip.Frames, clip.Frames, loop);
        (m_reading, m_stream, m_mask) = (clip, null, -1);
        clip.Read();
        if (clip.Packed is { } packed)
        {
            (m_reading, m_stream) = (null, new SoundStream(packed, loop));
            (m_samples, m_mask, m_frames) = (m_stream.Samples, SoundStream.Mask, loop ? int.MaxValue : m_length);
        }
        m_position = Math.Clamp(from * AudioClip.Rate, 0, Math.Max(0, m_length - 1));

        // a loop begins in the middle of its waves, and so does what is taken up later on: both come in softly
        (m_left, m_right, m_step) = loop || from > 0 ? (0, 0, Pitch) : (Left, Right, Pitch);
        m_isStopping = false;
        m_isPlaying = m_frames > 0;
        return ++m_turn;
    }

    public bool Plays(int turn) => m_isPlaying && m_turn == turn;

    /// <summary>Fades the sound out within the next buffer.</summary>
    public void Stop() => m_isStopping = true;

    /// <summary>Has the next seconds of a long sound unpacked.</summary>
    /// <param name="wait">Have everything there at once, for a listener who is quicker than time.</param>
    public void Feed(bool wait)
    {
        if (!m_isPlaying)
        {
            return;
        }
        m_stream?.Feed((int)m_position, wait);
        m_reading?.Read();
        if (wait)
        {
            _ = m_reading?.Samples;
        }
    }

    /// <summary>Adds the next stretch of the sound to a buffer of left and right samples.</summary>
    public void Mix(Span<float> buffer)
    {
        bool stopping = m_isStopping;
        if (!m_isPlaying || (Paused && !stopping && m_left == 0 && m_right == 0) || !(stopping || IsThere(buffer.Length / 2)))
        {
            return;
        }
        if (m_reading is { } reading)
        {
            if (reading.ReadSamples is not { } samples)
            {
                Release(!stopping);
                return;
            }
            (m_samples, m_reading) = (samples, null);
        }
        bool silent = Paused || stopping;
        int frames = buffer.Length / 2;
        float leftTo = silent ? 0 : Left, rightTo = silent ? 0 : Right;
        float leftStep = (leftTo - m_left) / frames, rightStep = (rightTo - m_right) / frames;
        double stepStep = (Pitch - m_step) / frames;
        bool goesOn = true;
        for (int i = 0; i < buffer.Length && goesOn; i += 2)
        {
            Read(out float left, out float right);
            m_left += leftStep;
            m_right += rightStep;
            m_step += stepStep;
            buffer[i] += left * m_left;
            buffer[i + 1] += right * m_right;
            goesOn = Advance(m_step);
        }
        (m_left, m_right, m_step) = (leftTo, rightTo, Pitch);
        Release(goesOn && !stopping);
    }

    /// <summary>Lets the sound go on unheard.</summary>
    public void Skip(double frames)
    {
        bool stopping = m_isStopping;
        if (m_isPlaying && (!Paused || stopping))
        {
            Release(Advance(frames * Pitch) && !stopping);
        }
    }

    /// <summary>False while a long sound is still being unpacked: then it waits.</summary>
    private bool IsThere(int frames) => m_stream?.Has((int)m_position, (int)Math.Min(m_position + (frames * Math.Max(Pitch, m_step)) + 2, int.MaxValue)) != false;

    private void Release(bool goesOn)
    {
        if (!goesOn)
        {
            (m_samples, m_reading, m_stream) = ([], null, null);
            m_isPlaying = false;
        }
    }

    /// <summary>Reads between two samples; in a loop the first one follows the last.</summary>
    private void Read(out float left, out float right)
    {
        int at = (int)m_position, next = at + 1 < m_frames ? at + 1 : m_loop ? 0 : at;
        float share = (float)(m_position - at);
        (at, next) = (at & m_mask, next & m_mask);
        if (m_channels == 1)
        {
            left = right = Between(m_samples[at], m_samples[next], share);
            return;
        }
        left = Between(m_samples[at * 2], m_samples[next * 2], share);
        right = Between(m_samples[(at * 2) + 1], m_samples[(next * 2) + 1], share);
    }

    private static float Between(short a, short b, float share) => (a + ((b - a) * share)) * (1f / 32768);

    private bool Advance(double step)
    {
        m_position += step;
        if (m_position < m_frames)
        {
            return true;
        }
        m_position = m_loop ? m_position % m_frames : m_frames;
        return m_loop;
    }
}
