namespace Corvane.Race.Net;

/// <summary>A number by which all devices find the same object.</summary>
public interface IInstanceIdentity
{
    InstanceIdentityType IdentityType { get; }

    /// <summary>The number; 0 for none.</summary>
    int Identifier { get; }

    void InitialiseIdentity(int id);

    void ResetIdentity();
}
