namespace Corvane.Race.Net.Identities;

/// <summary>Where the number of an object comes from: the race server, or the scene that holds the object.</summary>
public enum InstanceIdentityType { Network, Static }

/// <summary>A number by which all devices find the same object.</summary>
public interface IInstanceIdentity
{
    InstanceIdentityType IdentityType { get; }

    /// <summary>The number; 0 for none.</summary>
    int Identifier { get; }

    void InitialiseIdentity(int id);

    void ResetIdentity();
}
