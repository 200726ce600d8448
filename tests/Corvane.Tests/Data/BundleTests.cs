using Corvane.Data.Bundles;
using Corvane.Race.Track;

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

    private void Wait()
    {
        for (int i = 0; i < 2000 && !m_assets.AreAllBundlesLoaded; i++)
        {
            Thread.Sleep(1);
            m_host.RunFrame(0.01);
        }
    }
}
