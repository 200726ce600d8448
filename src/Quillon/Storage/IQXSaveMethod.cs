namespace Quillon;

/// <summary>How a store's text gets to files and back. Each save has two files, of which one is whole at any moment.</summary>
public interface IQXSaveMethod
{
    /// <summary>When a save was last written.</summary>
    bool TryGetSaveVersion(string saveIdentifier, out long version);

    IReadOnlyList<string> GetAllSaveIdentifiers();

    bool SaveData(QXPropertyStore.FileType fileType, string content, string saveIdentifier);

    /// <summary>Makes the backup file a copy of the primary one.</summary>
    bool BackupData(string saveIdentifier);

    /// <summary>Moves a file that cannot be read out of the way, so that no save overwrites it.</summary>
    void KeepAside(QXPropertyStore.FileType fileType, string saveIdentifier);

    void WipeSaveFile(string saveIdentifier);

    void WipeAllSaveFiles();

    /// <summary>A text as only this game can read it, for a copy that lies elsewhere.</summary>
    string Seal(string content);

    /// <summary>The text that was sealed, or null for anything else.</summary>
    string? Unseal(string copy);

    /// <summary>The text of a file, or null when it is missing or damaged.</summary>
    string? LoadData(QXPropertyStore.FileType fileType, string saveIdentifier);
}
