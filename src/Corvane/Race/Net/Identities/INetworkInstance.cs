namespace Corvane.Race.Net;

/// <summary>Something that has a number of its own in the race, as long as it is there.</summary>
public interface INetworkInstance
{
    /// <summary>The number; 0 for none.</summary>
    int NetworkID { get; }

    void ResetNetworkInstance();
}
