namespace Quillon;

/// <summary>Asks the player, through the system, whether the game may follow what they do elsewhere.</summary>
public interface IQXTrackingAuthorisationNativeBridge
{
    bool CanDeviceRequestTrackingAuthorisation();

    void RequestTrackingAuthorisation();

    /// <summary>-1 when the system does not ask, 0 not decided, 1 restricted, 2 denied, 3 authorised.</summary>
    int RequestTrackingAuthorisationStatus();
}
