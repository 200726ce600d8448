using System.Security.Cryptography;

namespace Corvane.Data.Bundles;

/// <summary>Fetches bundles from a server. Each one stays on this device in a file named by its hash, so that a new version is a new file.</summary>
internal static class BundleDownload
{
    /// <summary>In hexadecimal digits.</summary>
    private const int HashLength = 32;
    private static readonly HttpClient s_client = new() { Timeout = TimeSpan.FromMinutes(5) };

    /// <summary>The bundle's file. It fails when the server does not send what the hash promises.</summary>
    public static async Task<string> Fetch(string address, string hash)
    {
        if (hash.Length != HashLength || !hash.All(char.IsAsciiHexDigit))
        {
            throw new InvalidDataException($"'{hash}' is no hash of a bundle");
        }
        string file = Path.Combine(PlatformUtils.DownloadFolder, hash.ToLowerInvariant());
        if (File.Exists(file) && HashOf(await File.ReadAllBytesAsync(file).ConfigureAwait(false)) == Path.GetFileName(file))
        {
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
            return file;
        }
        byte[] content = await s_client.GetByteArrayAsync(new Uri(address)).ConfigureAwait(false);
        if (HashOf(content) != Path.GetFileName(file))
        {
            throw new InvalidDataException("the content is not what the catalogue promises");
        }
        SafeFile.Replace(file, content, isVital: false);
        return file;
    }

    private static string HashOf(byte[] content) => Convert.ToHexStringLower(SHA256.HashData(content))[..HashLength];
}
