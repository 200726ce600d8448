namespace Corvane.Race.Net;

/// <summary>Numbers an object that appears during a race; whoever makes it gives the number.</summary>
public sealed class NetworkIdentity : Component, INetworkInstance, IInstanceIdentity
{
    private static readonly Dictionary<int, NetworkIdentity> s_identities = [];

    private readonly Component? m_identityComponent = null;
    private int m_networkID;

    public InstanceIdentityType IdentityType => InstanceIdentityType.Network;

    public int Identifier => m_networkID;

    /// <summary>The number; the last object to take one has it.</summary>
    public int NetworkID
    {
        get => m_networkID;
        set
        {
            if (m_networkID != 0 && GetIdentity(m_networkID) == this)
            {
                s_identities.Remove(m_networkID);
            }
            m_networkID = value;
            if (value != 0)
            {
                s_identities[value] = this;
            }
        }
    }

    public static NetworkIdentity? GetIdentity(int networkID) => s_identities.GetValueOrDefault(networkID);

    /// <summary>The component that the object with a number stands for, or null.</summary>
    public static T? GetIdentityComponent<T>(int networkID) where T : class => GetIdentity(networkID).OrNull()?.m_identityComponent as T;

    public void InitialiseIdentity(int id) => NetworkID = id;

    public void ResetIdentity() => NetworkID = 0;

    public void ResetNetworkInstance() => ResetIdentity();

    protected override void OnDestroy() => ResetIdentity();
}
