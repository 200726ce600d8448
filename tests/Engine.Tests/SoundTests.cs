using System.Runtime.CompilerServices;
using SDL;

namespace Engine.Tests;

/// <summary>Listens to what the game would play.</summary>
public sealed class SoundTests : IDisposable
{
    private const double Frame = 1 / 60.0;

    private readonly GameHost m_host = new();
    private readonly List<float> m_heard = [];
    private readonly DirectoryInfo m_folder = Directory.CreateTempSubdirectory();

    public SoundTests() => SoundOutput.Capture(samples => m_heard.AddRange(samples));

    public void Dispose()
    {
        m_host.Dispose();
        m_folder.Delete(recursive: true);
    }

    [Fact]
    public void A_loop_has_no_click_while_pitch_and_volume_move()
    {
        AudioSource source = Play(Sine(1000, 10), loop: true);
        for (int i = 0; i < 120; i++)
        {
            (source.Pitch, source.Volume) = (1 + (0.7f * MathF.Sin(i * 0.9f)), i % 2 == 0 ? 0.5f : 1);
            m_host.RunFrame(Frame);
        }
        source.Stop();
        m_host.RunFrame(Frame);
        m_host.RunFrame(Frame);

        // the steepest step that a sine of this pitch and loudness can make between two samples, with some room for the fades
        float steepest = 0.5f * MathF.Tau * 10 / 1000 * 1.7f * 1.1f;
        float[] left = [.. m_heard.Where((_, i) => i % 2 == 0)];
        Assert.True(left.Zip(left.Skip(1), (a, b) => Math.Abs(a - b)).Max() < steepest);
        Assert.Equal(0, left[^1]);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void Sounds_end_without_anyone_listening_and_stand_still_while_paused()
    {
        SoundOutput.Capture(null);
        AudioSource source = Play(Sine(AudioClip.Rate, 100), loop: false);
        Frames(30);
        Assert.Equal(0.5f, source.Time, 0.02f);
        AudioListener.Paused = true;
        Frames(100);
        Assert.Equal(0.5f, source.Time, 0.04f);
        Assert.True(source.IsPlaying);
        AudioListener.Paused = false;
        Frames(32);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void The_sound_device_gets_an_unbroken_stream()
    {
        string path = Path.GetTempFileName();
        SDL3.SDL_SetHint("SDL_AUDIO_DRIVER", "disk");
        SDL3.SDL_SetHint("SDL_AUDIO_DISK_OUTPUT_FILE", path);
        try
        {
            Assert.True(SoundOutput.Open());
            AudioClip clip = Unread(Sine(1000, 10));
            Play(clip, loop: true, volume: 0.5f);
            _ = clip.Samples;                                               // it is silent until it is read, on a busy machine for long
            object[] full = [.. Enumerable.Range(0, 3_000_000).Select(static _ => new object())];
            long begin = new FileInfo(path).Length;
            Resources.UnloadUnused();                                       // stops all threads, the longer the more there is, but not the sound
            GC.KeepAlive(full);
            Assert.True(SpinWait.SpinUntil(() => new FileInfo(path).Length > begin + 100_000, 10_000), "nothing is played");
            SoundOutput.Close();
            float[] samples = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, float>(File.ReadAllBytes(path)).ToArray();
            float[] left = [.. samples.Where((_, i) => i % 2 == 0)];
            float steepest = 0.25f * MathF.Tau * 10 / 1000 * 1.05f;
            Assert.Equal(0.25f, left.Max(), 0.01f);

            // a sixth of a second is mixed ahead. On a busy machine all stands still for longer: silence may follow then, but nothing is left out.
            float[] ahead = [.. left.Take((int)(begin / (2 * sizeof(float))) + (AudioClip.Rate / 6)).SkipWhile(sample => sample == 0)], heard = [.. left.Where(sample => sample != 0)];
            Assert.DoesNotContain((0f, 0f), ahead.Zip(ahead.Skip(1)));
            Assert.True(heard.Zip(heard.Skip(1), (a, b) => Math.Abs(a - b)).Max() < 2 * steepest);
        }
        finally
        {
            SDL3.SDL_ResetHint("SDL_AUDIO_DRIVER");
            SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            File.Delete(path);
        }
    }

    [Fact]
    public void When_all_voices_are_taken_the_quietest_makes_room()
    {
        AudioClip clip = Sine(AudioClip.Rate, 100);
        AudioSource[] sources = [.. Enumerable.Range(1, 64).Select(i => Play(clip, loop: false, volume: i / 100f))];
        Frames(2);
        AudioSource loud = Play(clip, loop: false, volume: 1), faint = Play(clip, loop: false, volume: 0.001f);
        Frames(2);
        Assert.Equal((false, true, true, false), (sources[0].IsPlaying, sources[1].IsPlaying, loud.IsPlaying, faint.IsPlaying));
    }

    [Fact]
    public void The_same_sound_twice_in_a_frame_is_no_louder_than_once()
    {
        AudioSource source = new SceneObject("source").AddComponent<AudioSource>();
        AudioClip clip = Sine(AudioClip.Rate, 100);
        source.PlayOneShot(clip);
        source.PlayOneShot(clip);
        Frames(9);                                              // a whole number of turns, so that a third would swing along
        float once = m_heard.Max();
        Assert.InRange(once, 0.3f, 0.55f);
        source.PlayOneShot(clip);
        Frames(10);
        Assert.True(m_heard.Max() > once * 1.5f, "a later one sounds on top");
    }

    [Fact]
    public void What_is_nearer_is_louder_and_comes_from_its_side()
    {
        new SceneObject("ears").AddComponent<AudioListener>();
        AudioSource source = Play(Sine(1000, 10), loop: true);
        source.SpatialBlend = 1;
        (double left, double right) near = Loudness(source, 10), far = Loudness(source, 60);
        Assert.True(near.right > near.left * 1.5, $"{near}");
        Assert.True(near.right > far.right * 3 && far.right > 0, $"{near} {far}");
        Assert.Equal((0, 0), Loudness(source, 200));
        Assert.True(Loudness(source, 10).Right > 0.1, "a loop that was out of reach is heard again");
    }

    /// <summary>Sounds are read when they are first played; nothing of their beginning may be lost by that.</summary>
    [Fact]
    public void A_sound_that_was_never_played_is_heard_at_once_and_whole()
    {
        AudioClip original = Sine(AudioClip.Rate / 2, 50);
        Play(Unread(original), loop: false);
        Frames(60);

        float[] expected = [.. original.Samples.Select(sample => sample / 32768f)];
        float[] left = [.. m_heard.Where((_, i) => i % 2 == 0)];
        Assert.True(expected.Zip(left, (a, b) => Math.Abs(a - b)).Max() < 0.001f);
        Assert.All(left.Skip(expected.Length), sample => Assert.Equal(0, sample));
    }

    /// <summary>Music lies packed, and only the next seconds of it are ever unpacked.</summary>
    [Fact]
    public void A_packed_loop_plays_through_several_rounds_without_a_seam()
    {
        // a length that is no whole number of packets; six seconds, more than is unpacked at a time
        AudioClip original = Sine(300_000, 3000);
        string path = Path.GetTempFileName();
        using (FileStream file = File.Create(path))
        {
            CompressedSound.Write(file, original.Samples, 1, loop: true);
        }
        AudioClip packed = CompressedSound.Open(path, "packed");
        File.Delete(path);
        SoundOutput.Capture(null);
        AudioSource source = Play(packed, loop: true);
        Frames(60);
        SoundOutput.Capture(samples => m_heard.AddRange(samples));
        Frames(14 * 60);

        Assert.Equal(15 % packed.Length, source.Time, 0.05f);
        float[] left = [.. m_heard.Where((_, i) => i % 2 == 0).Skip(AudioClip.Rate / 10)];
        int begin = (int)(1.1 * AudioClip.Rate);
        double difference = left.Select((sample, i) => Math.Abs(sample - (original.Samples[(begin + i) % original.Frames] / 32768.0))).Max();
        Assert.True(difference < 0.05, $"differs by {difference}");
    }

    [Fact]
    public void A_sound_whose_memory_was_freed_plays_on_and_is_read_again_for_the_next()
    {
        Unread(Sine(AudioClip.Rate, 100));
        SoundFolder.Register(m_folder.FullName);
        AudioClip clip = Resources.Load<AudioClip>("sine")!;
        AudioSource first = Play(clip, loop: false);
        Frames(30);
        WeakReference samples = SamplesOf(clip);
        Resources.UnloadUnused();
        m_heard.Clear();
        Frames(10);
        Assert.True(first.IsPlaying && m_heard.Max() > 0.3f, "the first falls silent");
        first.Stop();
        Frames(2);
        Resources.UnloadUnused();
        Assert.False(samples.IsAlive);
        m_heard.Clear();
        Play(clip, loop: false);
        Frames(10);
        Assert.True(m_heard.Max() > 0.3f, "the next one is silent");
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference SamplesOf(AudioClip clip) => new(clip.Samples);

    private static AudioClip Sine(int frames, int turns) =>
        new("sine", [.. Enumerable.Range(0, frames).Select(i => (short)(16384 * Math.Sin(Math.Tau * turns * i / frames)))], 1);

    /// <summary>The same sound in a file that nobody has read yet.</summary>
    private AudioClip Unread(AudioClip clip)
    {
        string path = Path.Combine(m_folder.FullName, clip.Name + WaveFile.Extension);
        using (FileStream file = File.Create(path))
        {
            WaveFile.Write(file, clip.Samples, clip.Channels);
        }
        return WaveFile.Open(path, clip.Name);
    }

    private static AudioSource Play(AudioClip clip, bool loop, float volume = 1)
    {
        AudioSource source = new SceneObject("source").AddComponent<AudioSource>();
        (source.Clip, source.Loop, source.Volume) = (clip, loop, volume);
        source.Play();
        return source;
    }

    private void Frames(int count)
    {
        for (; count > 0; count--)
        {
            m_host.RunFrame(Frame);
        }
    }

    /// <summary>How loud a source to the right is heard on both sides.</summary>
    private (double Left, double Right) Loudness(AudioSource source, float distance)
    {
        source.Transform.Position = new System.Numerics.Vector3(distance, 0, 0);
        Frames(2);
        m_heard.Clear();
        Frames(3);
        return (m_heard.Where((_, i) => i % 2 == 0).Max(Math.Abs), m_heard.Where((_, i) => i % 2 == 1).Max(Math.Abs));
    }
}
