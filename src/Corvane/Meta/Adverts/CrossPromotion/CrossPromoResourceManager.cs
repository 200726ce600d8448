namespace Corvane.Meta.Adverts;

/// <summary>Keeps them in a folder, so that they are there at once the next time.</summary>
/// <param name="folder">Everything in it belongs to the service.</param>
public sealed class CrossPromoResourceManager(string folder) : ICrossPromoResourceManager
{
    public bool Has(string name) => File.Exists(Path.Combine(folder, name));

    public byte[]? Read(string name)
    {
        try
        {
            return Has(name) ? File.ReadAllBytes(Path.Combine(folder, name)) : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    public void Keep(string name, byte[] content) => SafeFile.Replace(Path.Combine(folder, name), content, isVital: false);

    public void KeepOnly(IReadOnlyCollection<string> names)
    {
        if (!Directory.Exists(folder))
        {
            return;
        }
        if (names.Count == 0)
        {
            Directory.Delete(folder, recursive: true);
            return;
        }
        foreach (string old in Directory.GetFiles(folder).Where(file => !names.Contains(Path.GetFileName(file))))
        {
            File.Delete(old);
        }
    }
}
