using Corvane.Meta.Adverts;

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
        CrossPromoMetaData? found = new CrossPromoDataParser(new CrossPromoConfig("", "Router", Version.Parse(version), "desktop", language)).Parse(Answer);
        Assert.Equal(expected, found is null ? null : $"{string.Join(", ", found.Ads.Select(ad => $"{ad.Name} {ad.StoreURL} {ad.FullScreenTexture.URL}"))}; {found.GetFirstAdIndex()} {found.PressToPlayString}");
    }

    [Theory]
    [InlineData("")]
    [InlineData("[]")]
    [InlineData("""{ "Router": 3 }""")]
    [InlineData("""{ "Router": { "1.0": "new" }, "new": 7 }""")]
    public void An_answer_that_makes_no_sense_tells_of_nothing(string answer) =>
        Assert.Null(new CrossPromoDataParser(new CrossPromoConfig("", "Router", new Version(1, 0), "", "German")).Parse(answer));
}
