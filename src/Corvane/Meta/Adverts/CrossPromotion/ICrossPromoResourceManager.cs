namespace Corvane.Meta.Adverts;

/// <summary>Keeps the answer about other games and their pictures, each under a name that can be a file's.</summary>
public interface ICrossPromoResourceManager
{
    bool Has(string name);

    /// <summary>What was kept; null when it is not there, or cannot be read.</summary>
    byte[]? Read(string name);

    void Keep(string name, byte[] content);

    /// <summary>Forgets all others.</summary>
    void KeepOnly(IReadOnlyCollection<string> names);
}
