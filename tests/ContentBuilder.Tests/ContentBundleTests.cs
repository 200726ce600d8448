using ContentBuilder.Kinds;
using Corvane.Data.Bundles;

namespace ContentBuilder.Tests;

public sealed class ContentBundleTests : IDisposable
{
    private readonly string m_folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(m_folder, recursive: true);

    [Fact]
    public void A_bundle_is_built_like_all_content_and_the_game_finds_its_assets_in_the_catalogue()
    {
        Write("hats.hd/sprites/hat.svg", "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"8\" height=\"8\"><rect width=\"8\" height=\"8\"/></svg>");
        Write("hats.hd/assets/paint.xml", "<Material opacity=\"0.5\"/>");
        Write("hats.hd/needs.txt", "coats");
        Write("coats/assets/wool.xml", "<Material/>");

        Assert.Empty(new ContentBundles().Build(m_folder, m_folder));

        string built = Path.Combine(m_folder, "AssetBundles", "desktop");
        var catalogue = new AssetBundleCatalogue();
        catalogue.DeserializeFromJSON(File.ReadAllText(Path.Combine(built, "inapp_catalogue")), built + "/", bundlesAreLocal: true, "hd");
        AssetBundleCatalogue.BundleInfo hats = catalogue.GetBundleInfo("hats")!;
        Assert.Equal(["hats", "coats"], hats.Dependencies);
        Assert.Equal(32, hats.Hash.Length);
        Assert.True(File.Exists(Path.Combine(hats.Path + hats.NameWithVariant, catalogue.GetAssetInfo("hat")!.AssetPath)));
        Assert.Equal("coats", catalogue.GetAssetInfo("wool")!.BundleName);
    }

    [Fact]
    public void What_was_deleted_is_gone_after_the_next_build()
    {
        string[] files = ["sprites/hat.svg", "sprites/cap.svg", "assets/paint.xml", "sounds/rustle.wav"];
        Array.ForEach(files, file => Write("hats/" + file, "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"8\" height=\"8\"/>"));
        Assert.Empty(new ContentBundles().Build(m_folder, m_folder));
        string built = Path.Combine(m_folder, "AssetBundles", "desktop", "hats");
        Assert.Equal(4, Directory.GetFiles(built, "*", SearchOption.AllDirectories).Length);

        Array.ForEach(files[1..], file => File.Delete(Path.Combine(m_folder, "bundles", "hats", file)));
        Assert.Empty(new ContentBundles().Build(m_folder, m_folder));
        Assert.Equal([Path.Combine(built, "sprites", "hat.sprite")], Directory.GetFiles(built, "*", SearchOption.AllDirectories));
    }

    private void Write(string file, string text)
    {
        string path = Path.Combine(m_folder, "bundles", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}
