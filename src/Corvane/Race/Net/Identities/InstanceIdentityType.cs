namespace Corvane.Race.Net;

/// <summary>Where the number of an object comes from: the race server, or the scene that holds the object.</summary>
public enum InstanceIdentityType { Network, Static }
