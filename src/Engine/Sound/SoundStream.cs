using Concentus;

namespace Engine;

/// <summary>
/// What is to be heard next of a packed sound. It is unpacked a few seconds ahead, on another thread, and forgotten soon after: a whole
/// piece of music would take fifteen megabytes. Frames are counted from the sound's beginning and go on through all rounds of a loop.
/// </summary>
internal sealed class SoundStream(PackedSound sound, bool loop) : IThreadPoolWorkItem
{
    /// <summary>Frames that are kept, five seconds; a power of two, so that <see cref="Mask"/> finds them.</summary>
    private const int Window = 1 << 18;

    private const int Ahead = 4 * AudioClip.Rate;

    /// <summary>Packets after which the unpacked sound no longer depends on where unpacking began.</summary>
    private const int LeadIn = 5;

    private readonly IOpusDecoder m_decoder = OpusCodecFactory.CreateDecoder(AudioClip.Rate, sound.Channels);
    private readonly short[] m_output = new short[CompressedSound.PacketFrames * sound.Channels];
    private readonly int m_end = loop ? int.MaxValue : sound.Frames;
    private int m_packet;
    private int m_wanted;
    private volatile int m_from;
    private volatile int m_to;
    private volatile bool m_isBusy;
    private volatile bool m_isDamaged;

    /// <summary>To be combined with a frame's number: its place among the <see cref="Samples"/>.</summary>
    public static int Mask => Window - 1;

    /// <summary>The channels' samples by turns.</summary>
    public short[] Samples { get; } = new short[Window * sound.Channels];

    /// <summary>Whether all frames between two are there.</summary>
    public bool Has(int from, int to) => m_isDamaged || (from >= m_from && Math.Min(to, m_end) <= m_to);

    /// <summary>Has the next seconds unpacked from a frame on, unless they are there.</summary>
    /// <param name="from">What is heard now.</param>
    /// <param name="wait">Do so at once, for a listener who is quicker than time.</param>
    public void Feed(int from, bool wait)
    {
        if (m_isBusy || m_isDamaged || Has(from, Math.Min(from, int.MaxValue - Ahead) + (Ahead * 3 / 4)))
        {
            return;
        }
        (m_wanted, m_isBusy) = (from, true);
        if (wait)
        {
            Execute();
        }
        else
        {
            ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
        }
    }

    public void Execute()
    {
        try
        {
            if (m_wanted < m_from || m_wanted > m_to || m_packet == 0)
            {
                (m_from, m_to) = (m_wanted, m_wanted);
                Seek(m_wanted % sound.Frames);
            }
            int to = Math.Min(m_end, Math.Min(m_wanted, int.MaxValue - Ahead) + Ahead);
            while (m_to < to)
            {
                Continue();
            }
        }
        catch (Exception failure) when (failure is OpusException or ArgumentException or IndexOutOfRangeException)
        {
            Log.Exception(failure, null, "unpacking");
            Array.Clear(Samples);
            m_isDamaged = true;
        }
        m_isBusy = false;
    }

    private void Seek(int frame)
    {
        m_decoder.ResetState();
        m_packet = Math.Max(0, ((frame + sound.Skip) / CompressedSound.PacketFrames) - LeadIn);
    }

    /// <summary>Unpacks up to the next packet's end, or to the end of the sound.</summary>
    private void Continue()
    {
        int place = m_to % sound.Frames, begin;
        do
        {
            begin = (m_packet * CompressedSound.PacketFrames) - sound.Skip;
            m_decoder.Decode(sound.Packets[m_packet++], m_output, CompressedSound.PacketFrames, false);
        }
        while (begin + CompressedSound.PacketFrames <= place);
        int count = Math.Min(begin + CompressedSound.PacketFrames, sound.Frames) - place;
        int at = m_to & Mask, first = Math.Min(count, Window - at);
        Span<short> output = m_output.AsSpan((place - begin) * sound.Channels, count * sound.Channels);
        output[..(first * sound.Channels)].CopyTo(Samples.AsSpan(at * sound.Channels));
        output[(first * sound.Channels)..].CopyTo(Samples);
        m_from = Math.Max(m_from, m_to + count - Window);
        m_to += count;
        if (place + count == sound.Frames)
        {
            Seek(0);
        }
    }
}
