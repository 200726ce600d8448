/*
 * Refuses tracking requests without keeping state: the capability check says no, a request only
 * logs an error, the status is -1.
 */
namespace Quillon;

/// <summary>Answers for systems that do not ask.</summary>
public sealed class QXTrackingAuthorisationNativeBridgeStub : IQXTrackingAuthorisationNativeBridge
{
    public bool CanDeviceRequestTrackingAuthorisation() => false;

    public void RequestTrackingAuthorisation() => QXOutput.LogError("This device does not support tracking authorisation requests");

    public int RequestTrackingAuthorisationStatus() => -1;
}
