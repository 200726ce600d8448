/*
 * Checks that a package manifest is built from decoded JSON, with null, default or an empty list
 * for whatever the text lacks.
 */
namespace Quillon.Tests;

public class PackageManifestTests
{
    [Fact]
    public void A_manifest_may_lack_anything()
    {
        EnginePackageManifest full = Read("""{"name":"quillon","version":"2.5","author":{"name":"Ida"},"dependencies":{"b":"1.0","a":"3"}}""");
        Assert.Equal(("quillon", "2.5", null), (full.Name, full.Version, full.Description));
        Assert.Equal(new EnginePackageAuthor(null, "Ida", null), full.Author);
        // Dependencies keep the order of the text and are not sorted by name.
        Assert.Equal([new("b", "1.0"), new("a", "3")], full.Dependencies);

        EnginePackageManifest empty = Read("{}");
        Assert.Equal((null, default), (empty.Name, empty.Author));
        Assert.Empty(empty.Dependencies);
    }

    private static EnginePackageManifest Read(string text)
    {
        var json = (JSONHashtable)JSONSerializer.Decode(text)!;
        var manifest = new EnginePackageManifest(json);
        // Released before the manifest is returned, so the assertions read it after the table has
        // been given back.
        json.Release();
        return manifest;
    }
}
