using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Server.Accounts;

/// <summary>
/// An account on disk. A new version is written beside the old one and takes its place when it is whole; the one before is kept. The last line is a checksum of the
/// others; files of older servers have none.
/// </summary>
internal sealed class AccountFile(string folder, long id)
{
    private const string SumMark = "\n#", Damaged = "damaged";

    private static readonly JsonSerializerOptions s_options = new()
    {
        WriteIndented = true,
        IgnoreReadOnlyProperties = true,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Converters = { new JsonStringEnumConverter() },
    };

    private readonly string m_path = Path.Combine(folder, $"{id}.json");

    private string Previous => m_path + ".previous";

    /// <summary>The ids of all accounts in a folder, damaged ones included.</summary>
    public static IEnumerable<long> FindAll(string folder) => Directory.GetFiles(folder, "*.json*")
        .Select(file => long.TryParse(Path.GetFileName(file).Split('.')[0], out long id) ? id : 0).Where(id => id != 0).Distinct();

    /// <summary>All that there is to keep of an account.</summary>
    public static byte[] Describe(Account account) => JsonSerializer.SerializeToUtf8Bytes(account, s_options);

    public static Account Restore(byte[] content) => JsonSerializer.Deserialize<Account>(content, s_options)!;

    /// <summary>Replaces the file, and returns when it is safe.</summary>
    /// <exception cref="IOException">The disk is full, or will not be written.</exception>
    public void Write(byte[] content)
    {
        string next = m_path + ".next";
        using (FileStream file = File.Create(next))
        {
            file.Write(content);
            file.Write(Encoding.ASCII.GetBytes(SumMark + Sum(content)));
            file.Flush(flushToDisk: true);
        }
        if (File.Exists(m_path))
        {
            File.Move(m_path, Previous, overwrite: true);
        }
        File.Move(next, m_path);
    }

    /// <summary>The account as it was last written whole; null if nothing of it can be read.</summary>
    public Account? Read() => TryRead(m_path) ?? TryRead(Previous);

    /// <summary>Deletes the account for good, with what was damaged of it and lies aside.</summary>
    public void Delete()
    {
        string damaged = Path.Combine(folder, Damaged);
        foreach (string file in new[] { folder, damaged }.Where(Directory.Exists).SelectMany(place => Directory.GetFiles(place, $"{id}.json*")))
        {
            File.Delete(file);
        }
        if (Directory.Exists(damaged) && !Directory.EnumerateFileSystemEntries(damaged).Any())
        {
            Directory.Delete(damaged);
        }
    }

    /// <summary>Older servers kept what players had deleted.</summary>
    public static void DropDeleted(string folder)
    {
        string deleted = Path.Combine(folder, "aside");
        try
        {
            if (Directory.Exists(deleted))
            {
                Directory.Delete(deleted, recursive: true);
            }
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"'{deleted}' cannot be deleted: {failure.Message}");
        }
    }

    /// <summary>Whether accounts of a folder were lost by damage, so that somebody may come for one of them.</summary>
    public static bool HasLost(string folder) => Directory.Exists(Path.Combine(folder, Damaged));

    private static Account? TryRead(string path)
    {
        if (!File.Exists(path))
        {
            return null;
        }
        try
        {
            byte[] file = File.ReadAllBytes(path);
            int end = file.AsSpan().LastIndexOf("\n#"u8);
            byte[] content = end < 0 ? file : file[..end];
            return end < 0 || Encoding.ASCII.GetString(file[(end + SumMark.Length)..]) == Sum(content) ? ReadWhole(content) : throw new JsonException("the checksum is another one");
        }
        catch (JsonException damage)
        {
            Console.Error.WriteLine($"'{path}' cannot be read and is set aside: {damage.Message}");
            SetAside(path);
            return null;
        }
    }

    private static Account ReadWhole(byte[] content)
    {
        Account account = Restore(content);
        account.Saved = account.Settled = content;
        return account;
    }

    private static string Sum(byte[] content) => Convert.ToHexStringLower(SHA256.HashData(content));

    private static void SetAside(string path)
    {
        string folder = Directory.CreateDirectory(Path.Combine(Path.GetDirectoryName(path)!, Damaged)).FullName;
        File.Move(path, Path.Combine(folder, FormattableString.Invariant($"{Path.GetFileName(path)}.{DateTime.UtcNow:yyyyMMddHHmmssfff}")), overwrite: true);
    }
}
