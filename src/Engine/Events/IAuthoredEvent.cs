namespace Engine;

/// <summary>What scene files can bind methods to.</summary>
public interface IAuthoredEvent
{
    void Add(AuthoredCall call);
}
