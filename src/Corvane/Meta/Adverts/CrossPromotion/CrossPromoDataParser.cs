using System.Globalization;
using System.Text.Json;

namespace Corvane.Meta.Adverts;

/// <summary>Reads the server's answer. What is incomplete in it is left out.</summary>
public sealed class CrossPromoDataParser(CrossPromoConfig config)
{
    private const string DefaultLanguage = "default";

    /// <summary>What concerns this version of the game; null where there is nothing, or it is switched off.</summary>
    public CrossPromoMetaData? Parse(string json)
    {
        try
        {
            using JsonDocument document = JsonDocument.Parse(json);
            JsonElement root = document.RootElement;
            return FindMetaRoot(root) is { } name && Get(root, name) is { } meta && IsSet(meta, "SystemEnabled")
                ? new CrossPromoMetaData([.. Items(meta, "Ads").Select(ad => ReadAd(root, ad.ToString())).OfType<CrossPromoAd>()], Text(meta, "FirstAd"), FindCaption(root))
                : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static JsonElement? Get(JsonElement owner, string name) => owner.ValueKind == JsonValueKind.Object && owner.TryGetProperty(name, out JsonElement value) ? value : null;

    /// <summary>The part for this version, or for the latest one before it.</summary>
    private string? FindMetaRoot(JsonElement root) => Get(root, config.RouterPropertyName) is not { ValueKind: JsonValueKind.Object } router ? null : router.EnumerateObject()
        .Select(entry => (IsVersion: Version.TryParse(entry.Name, out Version? version), Version: version, Root: entry.Value.ToString()))
        .Where(entry => entry.IsVersion && entry.Version! <= config.AppVersion).OrderByDescending(entry => entry.Version).Select(entry => entry.Root).FirstOrDefault();

    private string FindCaption(JsonElement root) => Get(root, "PressToPlayString") is not { } captions ? "" : Text(captions, config.LanguageId) is { Length: > 0 } own ? own : Text(captions, DefaultLanguage);

    private CrossPromoAd? ReadAd(JsonElement root, string name)
    {
        if (Get(root, name) is not { } ad || !IsSet(ad, "enabled") || Text(ad, "storelink") is not { Length: > 0 } store || Find(ad, "iconimage") is not { } icon || ReadTexture(icon) is not { } iconTexture)
        {
            return null;
        }
        CrossPromoTexture[] pictures = [.. Items(ad, "mainimages").Select(ReadTexture).OfType<CrossPromoTexture>()];
        return pictures.Length == 0 ? null : new CrossPromoAd(name, iconTexture, ChoosePicture(pictures), store);
    }

    /// <summary>The picture whose shape is most like the window's, and among those of one shape the one whose size is.</summary>
    private static CrossPromoTexture ChoosePicture(IEnumerable<CrossPromoTexture> pictures) =>
        pictures.OrderBy(one => Math.Abs(Shape(one.Width, one.Height) - Shape(Screen.Width, Screen.Height))).ThenBy(one => Math.Abs(one.Height - Screen.Height)).First();

    private static double Shape(int width, int height) => Math.Round((double)height / width, 2);

    private CrossPromoTexture? ReadTexture(JsonElement picture) =>
        Text(picture, "url") is { Length: > 0 } url && Number(picture, "width") is > 0 and int width && Number(picture, "height") is > 0 and int height ? new CrossPromoTexture(url, width, height) : null;

    private JsonElement? Find(JsonElement owner, string name) => (config.PlatformName.Length > 0 ? Get(owner, $"{name}-{config.PlatformName}") : null) ?? Get(owner, name);

    private IEnumerable<JsonElement> Items(JsonElement owner, string name) => Find(owner, name) is { ValueKind: JsonValueKind.Array } items ? items.EnumerateArray() : [];

    private string Text(JsonElement owner, string name) => Find(owner, name)?.ToString() ?? "";

    private int Number(JsonElement owner, string name) => int.TryParse(Text(owner, name), CultureInfo.InvariantCulture, out int number) ? number : 0;

    private bool IsSet(JsonElement owner, string name) => Text(owner, name) == "1";
}
