using Engine;

namespace Pictures;

/// <summary>Everything that is heard from its beginning on, as it would be played.</summary>
internal sealed class Recording : IDisposable
{
    private readonly string m_path;
    private readonly List<short> m_heard = [];

    public Recording(string folder, string name)
    {
        m_path = Path.Combine(folder, name + WaveFile.Extension);
        SoundOutput.Capture(Hear);
    }

    /// <summary>Ends and saves it.</summary>
    public void Dispose()
    {
        SoundOutput.Capture(null);
        using FileStream file = File.Create(m_path);
        WaveFile.Write(file, m_heard.ToArray(), channels: 2);
        Console.WriteLine(m_path);
    }

    private void Hear(ReadOnlySpan<float> samples)
    {
        foreach (float sample in samples)
        {
            m_heard.Add((short)(sample * short.MaxValue));
        }
    }
}
