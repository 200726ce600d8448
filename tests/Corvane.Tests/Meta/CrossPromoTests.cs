using System.Text.Json.Nodes;
using Corvane.Meta.Adverts;
using Server;

namespace Corvane.Tests;

public sealed class CrossPromoTests
{
    private const string Answer = """
        {
          "Router": { "1.0": "old", "1.2": "new", "2.0": "future", "none": "old" },
          "old": { "SystemEnabled": "0" },
          "new": { "SystemEnabled": 1, "FirstAd": "boats", "Ads": ["planes", "trains", "unknown", "boats"] },
          "planes": { "enabled": "1", "storelink": "https://all", "storelink-desktop": "https://planes", "iconimage": { "width": 64, "height": "64", "url": "p" },
            "mainimages": [{ "width": 2048, "height": 1536, "url": "square" }, { "width": 640, "height": 360, "url": "small" }, { "width": 1334, "height": 750, "url": "fits" }] },
          "trains": { "enabled": true, "storelink": "https://trains" },
          "boats": { "enabled": 1, "storelink": "https://boats", "iconimage": { "width": 64, "height": 64, "url": "b" }, "mainimages": [{ "width": 0, "height": 9, "url": "broken" }, { "width": 4, "height": 3, "url": "boats" }] },
          "PressToPlayString": { "default": "Play", "German": "Spielen" }
        }
        """;

    [Theory]
    [InlineData("1.5", "German", "planes https://planes fits, boats https://boats boats; 1 Spielen")]
    [InlineData("1.2", "Arabic", "planes https://planes fits, boats https://boats boats; 1 Play")]
    [InlineData("1.1", "German", null)]
    [InlineData("0.9", "German", null)]
    public void Each_version_hears_of_the_games_that_are_complete(string version, string language, string? expected)
    {
        Screen.SetSize(1280, 720);
        CrossPromoMetaData? found = new CrossPromoDataParser(new CrossPromoConfig("Router", Version.Parse(version), "desktop", language)).TryParseMetadata(Answer);
        Assert.Equal(expected, found is null ? null : $"{string.Join(", ", found.Ads.Select(ad => $"{ad.Name} {ad.StoreURL} {ad.FullScreenTexture.URL}"))}; {found.GetFirstAdIndex()} {found.PressToPlayString}");
    }

    [Theory]
    [InlineData("")]
    [InlineData("[]")]
    [InlineData("""{ "Router": 3 }""")]
    [InlineData("""{ "Router": { "1.0": "new" }, "new": 7 }""")]
    public void An_answer_that_makes_no_sense_tells_of_nothing(string answer) =>
        Assert.Null(new CrossPromoDataParser(new CrossPromoConfig("Router", new Version(1, 0), "", "German")).TryParseMetadata(answer));

    [Fact]
    public async Task Games_whose_pictures_came_stay_known_until_a_server_knows_none()
    {
        string kept = Directory.CreateTempSubdirectory().FullName, served = Directory.CreateTempSubdirectory().FullName, catalogue = Directory.CreateDirectory(Path.Combine(served, "other_games")).FullName;
        foreach (string file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "other_games")))
        {
            File.Copy(file, Path.Combine(catalogue, Path.GetFileName(file)));
        }
        string answer = Path.Combine(catalogue, "info.json");
        await File.WriteAllTextAsync(answer, JsonNode.Parse(await File.ReadAllTextAsync(answer, TestContext.Current.CancellationToken))!.ToJsonString(), TestContext.Current.CancellationToken);     // as short as that of few games
        File.Delete(Path.Combine(catalogue, "kettle_bay.jpg"));
        byte[] whole = await File.ReadAllBytesAsync(Path.Combine(catalogue, "cloud_orchard.jpg"), TestContext.Current.CancellationToken);
        await File.WriteAllBytesAsync(Path.Combine(catalogue, "cloud_orchard.jpg"), whole[..(whole.Length / 2)], TestContext.Current.CancellationToken);
        var library = new CrossPromoLibrary(new CrossPromoResourceManager(Path.Combine(kept, "games")), new CrossPromoDataParser(new CrossPromoConfig("Router", new Version(1, 0), "", "German")));
        Assert.Null(library.ReadKept());

        Uri address;
        await using (GameServer server = await GameServer.Start(served))
        {
            address = new Uri(server.Url + "/info");
            Assert.Equal("lantern_line", Names(await library.Fetch(address)));
        }
        Assert.Equal("lantern_line", Names(await library.Fetch(address)));
        CrossPromoAd game = library.ReadKept()!.Ads[0];
        Assert.Equal(new Vector2(1232, 693), library.Load(game.FullScreenTexture)!.Size);

        Directory.Delete(catalogue, recursive: true);
        await using (GameServer server = await GameServer.Start(served))
        {
            Assert.Null(await library.Fetch(new Uri(server.Url + "/info")));
        }
        Assert.Null(library.ReadKept());
        Assert.Empty(Directory.GetFileSystemEntries(kept));

        static string? Names(CrossPromoMetaData? known) => known is null ? null : string.Join(' ', known.Ads.Select(ad => ad.Name));
    }

    [Fact]
    public async Task Without_a_place_on_the_disk_games_are_known_as_long_as_the_game_runs()
    {
        string served = Directory.CreateTempSubdirectory().FullName, catalogue = Directory.CreateDirectory(Path.Combine(served, "other_games")).FullName;
        Array.ForEach(Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "other_games")), file => File.Copy(file, Path.Combine(catalogue, Path.GetFileName(file))));
        var library = new CrossPromoLibrary(new CrossPromoResourceManagerCacheOnly(), new CrossPromoDataParser(new CrossPromoConfig("Router", new Version(1, 0), "", "German")));
        await using (GameServer server = await GameServer.Start(served))
        {
            Assert.NotNull(await library.Fetch(new Uri(server.Url + "/info")));
        }
        Assert.NotNull(library.Load(library.ReadKept()!.Ads[0].IconTexture));
    }

    [Fact]
    public void What_is_shared_goes_with_the_last_one_who_has_it()
    {
        List<string> gone = [];
        var pool = new SharedResourcePool<int, string>(gone.Add);
        Assert.Null(pool.TryGet(1));
        string made = new('x', 3);
        pool.Add(1, made);
        Assert.Same(made, pool.TryGet(1));
        pool.ReleaseResource(made);
        Assert.Empty(gone);
        pool.ReleaseResource(made);
        pool.ReleaseResource(made);
        Assert.Equal([made], gone);
        Assert.Null(pool.TryGet(1));
    }
}
