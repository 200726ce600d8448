using System.IO.Compression;

namespace Engine.Tests;

public sealed class BundleTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly string m_file = Path.GetTempFileName();

    public void Dispose()
    {
        m_host.Dispose();
        File.Delete(m_file);
    }

    [Fact]
    public void Assets_come_out_of_a_bundle_by_kind_and_go_with_it()
    {
        ComponentTypes.Register(typeof(SceneProbe).Assembly);
        using (var archive = new ZipArchive(File.Create(m_file), ZipArchiveMode.Create))
        {
            Add(archive, "templates/lamp.xml", stream => stream.Write("<Object><SceneProbe m_speed='4'/></Object>"u8));
            Add(archive, "templates/street.xml", stream => stream.Write("<Object><SceneProbe m_other='lamp'/></Object>"u8));
            Add(archive, "assets/paint.xml", stream => stream.Write("<Material opacity='0.5'/>"u8));
            Add(archive, "sounds/click.wav", stream => WaveFile.Write(stream, new short[480], 1));
            Add(archive, "films/lamp.webp", stream => stream.Write("a film"u8));
        }
        Bundle bundle = Wait(Bundle.LoadAsync(m_file)).Bundle!;

        Assert.Equal(["assets/paint.xml", "films/lamp.webp", "sounds/click.wav", "templates/lamp.xml", "templates/street.xml"], bundle.AssetPaths);
        Assert.Equal(4, EngineObject.Instantiate(bundle.Load<SceneProbe>("templates/lamp.xml")!).Speed);
        Assert.Equal(4, bundle.Load<SceneProbe>("templates/street.xml")!.Other!.Speed);
        Assert.Equal(0.01f, bundle.Load<AudioClip>("sounds/click.wav")!.Length);
        Assert.Equal("lamp", bundle.Load<VideoClip>("films/lamp.webp")!.Name);
        Material paint = bundle.Load<Material>("assets/paint.xml")!;
        Assert.Equal(0.5f, paint.Opacity);
        Assert.Null(bundle.Load<AudioClip>("assets/paint.xml"));
        Assert.Null(bundle.Load<Material>("../paint.xml"));
        bundle.Unload(destroyAssets: true);
        Assert.True(paint == null && bundle == null);
    }

    /// <summary>A bundle may bring a lamp of its own, but what the game always has keeps the usual one.</summary>
    [Fact]
    public void A_bundle_changes_nothing_that_outlives_it()
    {
        ComponentTypes.Register(typeof(SceneProbe).Assembly);
        string content = Directory.CreateTempSubdirectory().FullName, festival = Directory.CreateTempSubdirectory().FullName;
        Directory.CreateDirectory(Path.Combine(content, "scenes"));
        Write(content, "lamp", "<Object><SceneProbe m_speed='1'/></Object>");
        Write(content, "street", "<Object><SceneProbe m_other='lamp'/></Object>");
        Write(festival, "lamp", "<Object><SceneProbe m_speed='4'/></Object>");
        Write(festival, "town", "<Object><SceneProbe m_other='street'/></Object>");
        Scenes.Source = new SceneFolder(content);

        Bundle bundle = Wait(Bundle.LoadAsync(festival)).Bundle!;
        SceneProbe street = bundle.Load<SceneProbe>("templates/town.xml")!.Other!;
        Assert.Equal(1, street.Other!.Speed);
        bundle.Unload(destroyAssets: true);
        Assert.True(Resources.Load<SceneObject>("street")!.GetComponent<SceneProbe>()!.Other != null);
        Directory.Delete(content, recursive: true);
        Directory.Delete(festival, recursive: true);

        static void Write(string folder, string name, string template) =>
            File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "templates")).FullName, name + ".xml"), template);
    }

    [Fact]
    public void A_damaged_bundle_fails_without_harm()
    {
        File.WriteAllText(m_file, "no bundle");
        BundleLoad load = Wait(Bundle.LoadAsync(m_file));
        Assert.Null(load.Bundle);
        Assert.IsType<InvalidDataException>(load.Failure);
    }

    [Fact]
    public void What_a_bundle_says_wrongly_is_told_with_its_line()
    {
        string folder = Directory.CreateTempSubdirectory().FullName, lamp = Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "templates")).FullName, "lamp.xml");
        File.WriteAllText(lamp, "<Object>\n  <Lantern/>\n</Object>");
        Assert.StartsWith($"{lamp}(2): ", Assert.Single(Bundle.FindMistakes(folder)), StringComparison.Ordinal);
        Directory.Delete(folder, recursive: true);
    }

    private BundleLoad Wait(BundleLoad load)
    {
        for (int i = 0; i < 2000 && !load.IsDone; i++)
        {
            Thread.Sleep(5);
            m_host.RunFrame(0.005);
        }
        return load;
    }

    private static void Add(ZipArchive archive, string path, Action<Stream> write)
    {
        using var memory = new MemoryStream();
        write(memory);
        using Stream entry = archive.CreateEntry(path).Open();
        entry.Write(memory.ToArray());
    }
}
