using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Quillon;

/// <summary>Keeps saves in encrypted files of the game's writable folder: four bytes of length, then the ciphertext.</summary>
public sealed partial class QXSaveMethodEncrypted(string key, string outputFileName) : IQXSaveMethod
{
    private const string BackupSuffix = "-backup";
    private const int Attempts = 5;

    private readonly byte[] m_encryptionKey = Encoding.ASCII.GetBytes(Convert.ToBase64String(Encoding.UTF8.GetBytes(key))[..16]);

    /// <summary>When the files were written that this program has read or written last.</summary>
    private readonly Dictionary<string, DateTime> m_knownVersions = [];

    /// <summary>A setting of the build. Files can only be read with the one that they were written with.</summary>
    public static byte[] InitialisationVector { get; set; } = "Kq3!vR8~zT#w5@pL"u8.ToArray();

    public bool TryGetSaveVersion(string saveIdentifier, out long version)
    {
        string path = GetFilePath(QXPropertyStore.FileType.Primary, saveIdentifier);
        try
        {
            version = File.GetLastWriteTime(path).Ticks;
            return true;
        }
        catch (Exception failure) when (IsFileTrouble(failure))
        {
            QXOutput.LogError($"Save version for save identifier '{saveIdentifier}' at path '{path}' threw the exception: {failure.Message}");
            version = 0;
            return false;
        }
    }

    public IReadOnlyList<string> GetAllSaveIdentifiers() => [.. SaveFiles().Select(GetSaveIdentifierFromFileName).Distinct()];

    /// <summary>Writes a new file beside the old one and then lets it take its place.</summary>
    public bool SaveData(QXPropertyStore.FileType fileType, string content, string saveIdentifier)
    {
        string path = GetFilePath(fileType, saveIdentifier);
        byte[] ciphertext = Encrypt(content), file = new byte[4 + ciphertext.Length];
        BinaryPrimitives.WriteInt32LittleEndian(file, ciphertext.Length);
        ciphertext.CopyTo(file, 4);
        using FileStream? turn = TakeTurn(path);
        for (int attempt = 0; attempt < Attempts; attempt++)
        {
            try
            {
                KeepVersionOfOthers(path);
                SafeFile.Replace(path, file);
                m_knownVersions[path] = File.GetLastWriteTimeUtc(path);
                return true;
            }
            catch (Exception failure) when (IsFileTrouble(failure))
            {
                QXOutput.LogError($"Exception occurred during saving {failure.Message}");
                PlatformUtils.ClearCache();
                Thread.Sleep(10);
            }
        }
        return false;
    }

    public bool BackupData(string saveIdentifier)
    {
        try
        {
            SafeFile.Replace(GetFilePath(QXPropertyStore.FileType.Backup, saveIdentifier), File.ReadAllBytes(GetFilePath(QXPropertyStore.FileType.Primary, saveIdentifier)));
            return true;
        }
        catch (Exception failure) when (IsFileTrouble(failure))
        {
            return false;
        }
    }

    public void WipeSaveFile(string saveIdentifier)
    {
        File.Delete(GetFilePath(QXPropertyStore.FileType.Primary, saveIdentifier));
        File.Delete(GetFilePath(QXPropertyStore.FileType.Backup, saveIdentifier));
    }

    /// <summary>Deletes all saves, with what was kept of damaged and replaced ones.</summary>
    public void WipeAllSaveFiles()
    {
        foreach (string name in SaveFiles().Concat(FilesKeptAside()))
        {
            try
            {
                File.Delete(Path.Combine(Paths.Writable, name));
            }
            catch (Exception failure) when (IsFileTrouble(failure))
            {
                QXOutput.LogError($"QXSaveMethodEncrypted failed to delete a save file with the following exception{failure.Message}");
            }
        }
    }

    public string? LoadData(QXPropertyStore.FileType fileType, string saveIdentifier)
    {
        string path = GetFilePath(fileType, saveIdentifier);
        try
        {
            m_knownVersions[path] = File.GetLastWriteTimeUtc(path);
            byte[] file = SafeFile.Read(path);
            int length = file.Length < 4 ? -1 : BinaryPrimitives.ReadInt32LittleEndian(file);
            return length < 0 || length > file.Length - 4 ? null : Decrypt(file.AsSpan(4, length));
        }
        catch (Exception failure) when (IsFileTrouble(failure))
        {
            return null;
        }
    }

    public string Seal(string content) => Convert.ToBase64String(Encrypt(content));

    public string? Unseal(string copy)
    {
        try
        {
            return Decrypt(Convert.FromBase64String(copy));
        }
        catch (Exception failure) when (failure is FormatException or CryptographicException)
        {
            return null;
        }
    }

    public string GetFilePath(QXPropertyStore.FileType fileType, string saveIdentifier) => Path.Combine(Paths.Writable, GetFileName(fileType, saveIdentifier));

    private static bool IsFileTrouble(Exception failure) => failure is IOException or UnauthorizedAccessException or CryptographicException;

    private string GetFileName(QXPropertyStore.FileType fileType, string saveIdentifier) =>
        outputFileName + saveIdentifier + (fileType == QXPropertyStore.FileType.Backup ? BackupSuffix : "");

    /// <summary>The names of this store's files; they have no ending, and others' files are left alone.</summary>
    private string[] SaveFiles() => !Directory.Exists(Paths.Writable) ? [] : [.. Directory.EnumerateFiles(Paths.Writable)
        .Select(path => Path.GetFileName(path)).Where(name => name.StartsWith(outputFileName, StringComparison.Ordinal) && !Path.HasExtension(name))];

    private string GetSaveIdentifierFromFileName(string fileName)
    {
        string identifier = fileName[outputFileName.Length..];
        return identifier.EndsWith(BackupSuffix, StringComparison.Ordinal) ? identifier[..^BackupSuffix.Length] : identifier;
    }

    private byte[] Encrypt(string text)
    {
        using var aes = MakeCipher();
        return aes.EncryptCbc(Encoding.UTF8.GetBytes(text), InitialisationVector, PaddingMode.Zeros);
    }

    /// <summary>The text with the zeros that fill its last block.</summary>
    private string Decrypt(ReadOnlySpan<byte> ciphertext)
    {
        using var aes = MakeCipher();
        return Encoding.UTF8.GetString(aes.DecryptCbc(ciphertext, InitialisationVector, PaddingMode.None));
    }

    private Aes MakeCipher()
    {
        var aes = Aes.Create();
        aes.Key = m_encryptionKey;
        return aes;
    }
}
