using System.Text.Json;
using System.Text.Json.Serialization;

namespace Server.Accounts;

/// <summary>
/// An account on disk. A new version is written beside the old one and takes its place when it is whole; the one before is kept.
/// </summary>
internal sealed class AccountFile(string folder, long id)
{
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

    /// <summary>Writes what has changed since the last time, if anything, and returns when it is safe.</summary>
    public void Write(Account account)
    {
        byte[] content = JsonSerializer.SerializeToUtf8Bytes(account, s_options);
        if (account.Saved.AsSpan().SequenceEqual(content))
        {
            return;
        }
        string next = m_path + ".next";
        using (FileStream file = File.Create(next))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        if (File.Exists(m_path))
        {
            File.Move(m_path, Previous, overwrite: true);
        }
        File.Move(next, m_path);
        account.Saved = content;
    }

    /// <summary>The account as it was last written whole; null if nothing of it can be read.</summary>
    public Account? Read() => TryRead(m_path) ?? TryRead(Previous);

    /// <summary>Takes the account out of use without destroying it.</summary>
    public void SetAside()
    {
        foreach (string path in new[] { m_path, Previous }.Where(File.Exists))
        {
            SetAside(path);
        }
    }

    private static Account? TryRead(string path)
    {
        if (!File.Exists(path))
        {
            return null;
        }
        try
        {
            return JsonSerializer.Deserialize<Account>(File.ReadAllBytes(path), s_options);
        }
        catch (JsonException damage)
        {
            Console.Error.WriteLine($"'{path}' cannot be read and is set aside: {damage.Message}");
            SetAside(path);
            return null;
        }
    }

    private static void SetAside(string path)
    {
        string folder = Directory.CreateDirectory(Path.Combine(Path.GetDirectoryName(path)!, "aside")).FullName;
        File.Move(path, Path.Combine(folder, $"{Path.GetFileName(path)}.{DateTime.UtcNow:yyyyMMddHHmmssfff}"));
    }
}
