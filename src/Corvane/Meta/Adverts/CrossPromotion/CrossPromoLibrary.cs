using System.Net;
using System.Text;
using SkiaSharp;

namespace Corvane.Meta.Adverts;

/// <summary>Keeps the last answer about other games, and their pictures. A game counts as known when its pictures are here.</summary>
/// <param name="store">Where they lie. What belongs to no known game is deleted there.</param>
/// <param name="parser">Reads the answer.</param>
public sealed class CrossPromoLibrary(ICrossPromoResourceManager store, CrossPromoDataParser parser)
{
    private const string AnswerName = "settings.json";

    /// <summary>Whatever is not larger is no answer and no picture, but says that something has failed.</summary>
    private const int InvalidContentLengthThreshold = 1024;
    private const int LargestFile = 4 * 1024 * 1024, MostPixels = 4096 * 2304;

    private static readonly HttpClient s_client = new() { Timeout = TimeSpan.FromSeconds(10), MaxResponseContentBufferSize = LargestFile };

    /// <summary>What was known last time.</summary>
    public CrossPromoMetaData? ReadKept() => store.Read(AnswerName) is { } answer ? ChooseComplete(parser.TryParseMetadata(Encoding.UTF8.GetString(answer))) : null;

    /// <summary>Asks anew and fetches what is missing, each picture once. A server that does not answer changes nothing; one that knows no games ends what was known.</summary>
    public async Task<CrossPromoMetaData?> Fetch(Uri address)
    {
        try
        {
            using HttpResponseMessage response = await s_client.GetAsync(address).ConfigureAwait(false);
            string answer = response.StatusCode == HttpStatusCode.NotFound ? "" : await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync().ConfigureAwait(false);
            if (answer.Length is > 0 and <= InvalidContentLengthThreshold)
            {
                return ReadKept();
            }
            if (parser.TryParseMetadata(answer) is not { } found)
            {
                store.KeepOnly([]);
                return null;
            }
            store.Keep(AnswerName, Encoding.UTF8.GetBytes(answer));
            string[] pictures = [.. found.Ads.SelectMany(static ad => new[] { ad.IconTexture.URL, ad.FullScreenTexture.URL }).Distinct()];
            foreach (string url in pictures.Where(url => !store.Has(HashUtils.GetFileSafeSha1(url))))
            {
                await Download(address, url).ConfigureAwait(false);
            }
            store.KeepOnly([.. pictures.Select(HashUtils.GetFileSafeSha1), AnswerName]);
            return ChooseComplete(found);
        }
        catch (Exception failure) when (IsUsual(failure))
        {
            return ReadKept();
        }
    }

    /// <summary>A picture of a known game; null when it has gone meanwhile.</summary>
    public Sprite? Load(CrossPromoTexture picture)
    {
        using SKImage? image = store.Read(HashUtils.GetFileSafeSha1(picture.URL)) is { } file ? SKImage.FromEncodedData(file) : null;
        return image is null ? null : Sprite.FromDrawing(new Vector2(image.Width, image.Height), canvas => canvas.DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)));
    }

    private static bool IsUsual(Exception failure) => failure is HttpRequestException or OperationCanceledException or IOException or UnauthorizedAccessException;

    /// <summary>Whether it is a PNG or JPEG file of bearable size, and whole.</summary>
    private static bool IsPicture(byte[] file)
    {
        if (file.Length <= InvalidContentLengthThreshold)
        {
            return false;
        }
        using SKData data = SKData.CreateCopy(file);
        using SKCodec? codec = SKCodec.Create(data);
        return codec is { EncodedFormat: SKEncodedImageFormat.Png or SKEncodedImageFormat.Jpeg } && (long)codec.Info.Width * codec.Info.Height <= MostPixels && codec.GetPixels(out _) == SKCodecResult.Success;
    }

    private CrossPromoMetaData? ChooseComplete(CrossPromoMetaData? found)
    {
        CrossPromoAd[] complete = [.. (found?.Ads ?? []).Where(ad => store.Has(HashUtils.GetFileSafeSha1(ad.IconTexture.URL)) && store.Has(HashUtils.GetFileSafeSha1(ad.FullScreenTexture.URL)))];
        return complete.Length > 0 ? found! with { Ads = complete } : null;
    }

    /// <summary>A picture that does not come costs the player this one game.</summary>
    private async Task Download(Uri server, string url)
    {
        try
        {
            if (Uri.TryCreate(server, url, out Uri? source) && (source.Scheme == Uri.UriSchemeHttp || source.Scheme == Uri.UriSchemeHttps)
                && await s_client.GetByteArrayAsync(source).ConfigureAwait(false) is var picture && IsPicture(picture))
            {
                store.Keep(HashUtils.GetFileSafeSha1(url), picture);
            }
        }
        catch (Exception failure) when (IsUsual(failure))
        {
            // see above
        }
    }
}
