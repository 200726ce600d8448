using System.IO.Compression;
using System.Net;
using System.Security.Cryptography;
using Corvane.Data.Bundles;
using Corvane.Race.Track;
using Quillon;

namespace Corvane.Tests;

/// <summary>Loads bundles from a small folder of its own in place of the shipped content.</summary>
public sealed class BundleTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly string m_shipped = Paths.Shipped;
    private readonly AssetManager m_assets;

    public BundleTests()
    {
        App.Game.OpenContent();
        Paths.Shipped = Directory.CreateTempSubdirectory().FullName;
        string folder = Path.Combine(Paths.Shipped, "AssetBundles", "desktop");
        foreach (string bundle in new[] { "hats.hd", "hats.sd", "coats", "shoes" })
        {
            Directory.CreateDirectory(Path.Combine(folder, bundle, "assets"));
            File.WriteAllText(Path.Combine(folder, bundle, "assets", bundle.Split('.')[0] + "_paint.xml"), $"<Material opacity=\"{(bundle == "hats.sd" ? 0.5 : 0.25)}\"/>");
        }
        File.WriteAllText(Path.Combine(folder, "inapp_catalogue"), """
            { "m_bundleInfo": [
              { "name": "hats.sd", "dependencies": ["coats", "hats.hd"], "assetList": [{ "name": "hat", "path": "assets/hats_paint.xml" }] },
              { "name": "hats.hd", "assetList": [{ "name": "hat", "path": "assets/hats_paint.xml" }] },
              { "name": "coats" }, { "name": "shoes" }, { "name": "gone" }, { "name": "../../player" }
            ] }
            """);
        m_assets = new SceneObject("assets").AddComponent<AssetManager>();
    }

    public void Dispose()
    {
        m_host.Dispose();
        Directory.Delete(Paths.Shipped, recursive: true);
        Paths.Shipped = m_shipped;
    }

    [Fact]
    public void Assets_come_from_the_bundle_that_the_catalogue_names_in_the_variant_in_force()
    {
        Assert.Equal(["hats", "coats"], m_assets.GetAllBundlesForAsset("hat"));
        Assert.Null(m_assets.LoadAsset<Material>("hat"));
        m_assets.LoadBundleList(m_assets.GetAllBundlesForAsset("hat")!);
        Wait();
        Assert.Equal(0.5f, m_assets.LoadAsset<Material>("hat")!.Opacity);
        Assert.Equal(0.25f, m_assets.LoadObject<Material>("COATS_paint", "coats")!.Opacity);
    }

    [Fact]
    public void The_latest_wish_comes_first_and_what_is_no_longer_wanted_goes()
    {
        m_assets.LoadBundle("hats");
        m_assets.LoadBundle("shoes", lowPriority: true);
        m_assets.LoadBundle("gone");
        m_assets.LoadBundle("player", dontUnload: true);
        m_assets.LoadBundle("coats", dontUnload: true);
        m_assets.UnloadBundle("hats");
        while (!m_assets.IsBundleLoaded("coats"))
        {
            m_host.RunFrame(0.01);
        }
        Assert.False(m_assets.IsBundleLoaded("hats") || m_assets.IsBundleLoaded("shoes"));
        Wait();
        Assert.True(m_assets.IsBundleLoaded("shoes") && m_assets.HasBundleFailedToLoad("gone") && m_assets.HasBundleFailedToLoad("player"));
        m_assets.UnloadAllBundles(forceUnloadAll: false);
        Assert.Equal((true, false), (m_assets.IsBundleLoaded("coats"), m_assets.IsBundleLoaded("shoes")));
    }

    [Fact]
    public void A_course_brings_the_bundles_that_it_lies_in()
    {
        TracksLoader tracks = m_assets.SceneObject.AddComponent<TracksLoader>();
        tracks.StartRoutine(tracks.LoadTrack("hat"));
        Assert.Equal("hat", tracks.CurrentTrackName);
        Wait();
        Assert.True(m_assets.AreBundlesLoaded(["hats", "coats"]));
    }

    [Fact]
    public void A_bundle_that_this_game_does_not_bring_comes_from_the_server_if_it_is_what_was_promised()
    {
        byte[] content = Pack("assets/cape_paint.xml", "<Material opacity='0.75'/>");
        string hash = Convert.ToHexStringLower(SHA256.HashData(content))[..32];
        using HttpListener server = Serve(content, out string address, out List<string> asked);
        m_assets.RegisterAutonomousBundle("early", hash);
        m_assets.SetAutonomousBundlesUrl(address);
        m_assets.RegisterAutonomousBundle("capes", hash);
        m_assets.RegisterAutonomousBundle("forged", new string('0', 32));
        m_assets.RegisterAutonomousBundle("shoes", hash);
        m_assets.LoadBundleList(["early", "capes", "forged", "shoes"]);
        Wait();
        Assert.Equal(0.75f, m_assets.LoadAsset<Material>("cape_paint")!.Opacity);
        Assert.Equal(0.25f, m_assets.LoadObject<Material>("shoes_paint", "shoes")!.Opacity);
        Assert.True(m_assets.HasBundleFailedToLoad("early") && m_assets.HasBundleFailedToLoad("forged"));
        Assert.Equal(["/desktop/v1/capes", "/desktop/v1/forged"], asked.Order());
        Assert.True(PlatformUtils.ClearCache());
    }

    private static byte[] Pack(string path, string text)
    {
        using var memory = new MemoryStream();
        using (var archive = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        using (var entry = new StreamWriter(archive.CreateEntry(path).Open()))
        {
            entry.Write(text);
        }
        return memory.ToArray();
    }

    private static HttpListener Serve(byte[] content, out string address, out List<string> asked)
    {
        using (var free = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            address = $"http://127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}/";
        }
        var server = new HttpListener { Prefixes = { address } };
        List<string> paths = asked = [];
        server.Start();
        Task.Run(async () =>
        {
            while (server.IsListening)
            {
                HttpListenerContext call = await server.GetContextAsync();
                paths.Add(call.Request.Url!.AbsolutePath);
                call.Response.Close(content, willBlock: true);
            }
        });
        return server;
    }

    private void Wait()
    {
        for (int i = 0; i < 20_000 && !m_assets.AreAllBundlesLoaded; i++)
        {
            Thread.Sleep(1);
            m_host.RunFrame(0.01);
        }
    }
}
