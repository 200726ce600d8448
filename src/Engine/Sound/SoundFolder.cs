namespace Engine;

/// <summary>Finds the game's sounds: short ones lie open, long ones packed.</summary>
public static class SoundFolder
{
    /// <summary>Makes the sounds of a folder known to <see cref="Resources"/> by their names.</summary>
    public static void Register(string folder) => Resources.Register(name => Load(folder, name), unload: true);

    private static AudioClip? Load(string folder, string name)
    {
        string path = Path.Combine(folder, Path.GetFileName(name));
        return File.Exists(path + WaveFile.Extension) ? WaveFile.Open(path + WaveFile.Extension, name)
            : File.Exists(path + CompressedSound.Extension) ? CompressedSound.Open(path + CompressedSound.Extension, name)
            : null;
    }
}
