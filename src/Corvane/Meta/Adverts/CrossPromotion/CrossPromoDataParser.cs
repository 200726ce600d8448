using System.Globalization;

namespace Corvane.Meta.Adverts;

/// <summary>Reads the server's answer. What is incomplete in it is left out.</summary>
public sealed class CrossPromoDataParser(CrossPromoConfig config)
{
    private const string DefaultLanguage = "default";

    /// <summary>What concerns this version of the game; null where there is nothing, or it is switched off.</summary>
    public CrossPromoMetaData? TryParseMetadata(string json)
    {
        IJsonObject? answer = JSONSerializer.Decode(json);
        try
        {
            return answer is JSONHashtable root && FindMetaRoot(root) is { } name && root.GetObject(name) is { } meta && IsSet(meta, "SystemEnabled")
                ? new CrossPromoMetaData([.. Items(meta, "Ads").Select(ad => ReadAd(root, Read(ad))).OfType<CrossPromoAd>()], Text(meta, "FirstAd"), FindCaption(root))
                : null;
        }
        finally
        {
            answer?.Release();
        }
    }

    /// <summary>The part for this version, or for the latest one before it.</summary>
    private string? FindMetaRoot(JSONHashtable root) => root.GetObject(config.RouterPropertyName)?
        .Select(entry => (IsVersion: Version.TryParse(entry.Key, out Version? version), Version: version, Root: Read(entry.Value)))
        .Where(entry => entry.IsVersion && entry.Version! <= config.AppVersion).OrderByDescending(entry => entry.Version).Select(entry => entry.Root).FirstOrDefault();

    private string FindCaption(JSONHashtable root) => root.GetObject("PressToPlayString") is not { } captions ? "" : Text(captions, config.LanguageId) is { Length: > 0 } own ? own : Text(captions, DefaultLanguage);

    private CrossPromoAd? ReadAd(JSONHashtable root, string name)
    {
        if (root.GetObject(name) is not { } ad || !IsSet(ad, "enabled") || Text(ad, "storelink") is not { Length: > 0 } store || ReadTexture(Find(ad, "iconimage")) is not { } iconTexture)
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

    private CrossPromoTexture? ReadTexture(IJsonObject? node) =>
        node is JSONHashtable picture && Text(picture, "url") is { Length: > 0 } url && Number(picture, "width") is > 0 and int width && Number(picture, "height") is > 0 and int height
            ? new CrossPromoTexture(url, width, height) : null;

    private IJsonObject? Find(JSONHashtable owner, string name) => (config.PlatformName.Length > 0 ? owner.Get($"{name}-{config.PlatformName}") : null) ?? owner.Get(name);

    private IEnumerable<IJsonObject?> Items(JSONHashtable owner, string name) => Find(owner, name) as JSONArray ?? Enumerable.Empty<IJsonObject?>();

    private string Text(JSONHashtable owner, string name) => Read(Find(owner, name));

    private int Number(JSONHashtable owner, string name) => int.TryParse(Text(owner, name), CultureInfo.InvariantCulture, out int number) ? number : 0;

    private bool IsSet(JSONHashtable owner, string name) => Text(owner, name) == "1";

    /// <summary>Whether something stands there as a text or as a number is all the same.</summary>
    private static string Read(IJsonObject? node) => node switch
    {
        JSONString text => text.Value ?? "",
        JSONLong number => number.Value.ToString(CultureInfo.InvariantCulture),
        _ => "",
    };
}
