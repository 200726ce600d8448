using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Where the sound goes: to the loudspeaker, to a listener of our own, or nowhere. Without a device everything goes on in silence, at
/// the pace of the game.
/// </summary>
public static unsafe class SoundOutput
{
    private const int LongestCallback = 8192;

    private static readonly float[] s_buffer = new float[LongestCallback * 2];
    private static SDL_AudioStream* s_stream;
    private static Action<ReadOnlySpan<float>>? s_listener;
    private static double s_owed;
    private static bool s_isWanted;

    internal static SoundMixer Mixer { get; private set; } = new();

    /// <summary>Opens the loudspeaker. False when there is none: then the game plays in silence.</summary>
    public static bool Open()
    {
        Close();
        s_isWanted = true;

        // short buffers: a sound is heard at most 11 ms late
        SDL_SetHint("SDL_AUDIO_DEVICE_SAMPLE_FRAMES"u8, "512"u8);
        var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = AudioClip.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            s_stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
        }
        if (s_stream == null)
        {
            Log.Message($"No sound: {SDL_GetError()}");
            return false;
        }
        SDL_ResumeAudioStreamDevice(s_stream);
        return true;
    }

    /// <summary>Tries again, now that there is another loudspeaker.</summary>
    internal static void OpenIfSilent()
    {
        if (s_isWanted && s_stream == null)
        {
            Open();
        }
    }

    public static void Close()
    {
        s_isWanted = false;
        if (s_stream != null)
        {
            SDL_DestroyAudioStream(s_stream);
            s_stream = null;
        }
    }

    /// <summary>Hands the sound of each frame to a listener, left and right by turns, instead of playing it.</summary>
    public static void Capture(Action<ReadOnlySpan<float>>? listener) => s_listener = listener;

    /// <summary>
    /// Does something that stops all threads of the game for a while, such as a large collection. The device's own thread would stop, too, so what is
    /// heard meanwhile is mixed before: a sixth of a second. What begins right after it is heard later by what is left of that.
    /// </summary>
    internal static void PlayThrough(Action pause)
    {
        SDL_AudioStream* stream = s_stream;
        if (stream == null)
        {
            pause();
            return;
        }
        SDL_LockAudioStream(stream);                                        // the device's thread may be mixing
        SDL_SetAudioStreamGetCallback(stream, null, 0);
        Put(stream, Math.Max(0, LongestCallback - (SDL_GetAudioStreamQueued(stream) / (2 * sizeof(float)))));
        SDL_UnlockAudioStream(stream);
        try
        {
            pause();
        }
        finally
        {
            SDL_SetAudioStreamGetCallback(stream, &Fill, 0);
        }
    }

    internal static void Reset()
    {
        Close();
        AudioListener.Reset();
        AudioSource.Reset();
        AudioMixer.Reset();
        (Mixer, s_listener, s_owed) = (new SoundMixer(), null, 0);
    }

    /// <summary>Brings the sounds in line with the frame, and keeps them going where no device asks for them.</summary>
    internal static void RunFrame(double seconds)
    {
        AudioSource.UpdateAll();
        if (s_stream != null)
        {
            Mixer.Feed(wait: false);
            return;
        }
        if (s_listener is null)
        {
            Mixer.Skip(seconds);
            return;
        }
        Mixer.Feed(wait: true);
        s_owed += seconds * AudioClip.Rate;
        while (s_owed >= 1)
        {
            int frames = (int)Math.Min(s_owed, LongestCallback);
            Span<float> buffer = s_buffer.AsSpan(0, frames * 2);
            Mixer.Mix(buffer);
            s_listener(buffer);
            s_owed -= frames;
        }
    }

    /// <summary>Runs on the device's own thread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint userdata, SDL_AudioStream* stream, int additional, int total)
    {
        for (int left = additional / (2 * sizeof(float)); left > 0;)
        {
            int frames = Math.Min(left, LongestCallback);
            Put(stream, frames);
            left -= frames;
        }
    }

    private static void Put(SDL_AudioStream* stream, int frames)
    {
        Mixer.Mix(s_buffer.AsSpan(0, frames * 2));
        fixed (float* samples = s_buffer)
        {
            SDL_PutAudioStreamData(stream, (nint)samples, frames * 2 * sizeof(float));
        }
    }
}
