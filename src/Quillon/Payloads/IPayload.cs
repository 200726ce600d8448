namespace Quillon;

/// <summary>Something that is kept current by data that comes again and again.</summary>
public interface IPayload<in T>
{
    /// <summary>The kind of data that it takes.</summary>
    string GetIdentifier();

    void UpdateData(T newData);
}
