using System.Security.Cryptography;
using System.Text;

namespace Quillon;

public static class HashUtils
{
    /// <summary>A short text that stands for another one and can be a file's name. It protects nothing.</summary>
    public static string GetFileSafeSha1(string text) => Convert.ToBase64String(SHA1.HashData(Encoding.UTF8.GetBytes(text))).Replace("/", "", StringComparison.Ordinal);
}
