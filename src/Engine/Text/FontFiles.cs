using System.Reflection;

namespace Engine;

/// <summary>Reads Inter's font files out of the package that carries them.</summary>
internal static class FontFiles
{
    private static readonly Dictionary<string, byte[]> s_files = Read();

    /// <summary>The file of one cut.</summary>
    public static byte[] Get(FontWeight weight) => s_files[$"Inter-{weight}.ttf"];

    /// <summary>The package packs its files one after another, with a list of names, offsets and sizes in front.</summary>
    private static Dictionary<string, byte[]> Read()
    {
        using Stream package = typeof(FontFiles).Assembly.GetManifestResourceStream("Inter.dll")!;
        var bytes = new byte[package.Length];
        package.ReadExactly(bytes);
        using Stream resources = Assembly.Load(bytes).GetManifestResourceStream("!AvaloniaResources")!;
        var reader = new BinaryReader(resources);
        int start = reader.ReadInt32() + 4;
        reader.ReadInt32();                                                 // the list's version
        var places = new (string Name, int Offset, int Size)[reader.ReadInt32()];
        for (int i = 0; i < places.Length; i++)
        {
            places[i] = (reader.ReadString(), reader.ReadInt32(), reader.ReadInt32());
        }
        var files = new Dictionary<string, byte[]>();
        foreach ((string name, int offset, int size) in places.Where(place => place.Name.EndsWith(".ttf", StringComparison.Ordinal)))
        {
            resources.Position = start + offset;
            files[Path.GetFileName(name)] = reader.ReadBytes(size);
        }
        return files;
    }
}
