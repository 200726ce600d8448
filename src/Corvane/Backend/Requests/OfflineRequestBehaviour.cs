using StateServerApi;

namespace Corvane.Backend.Requests;

/// <summary>Answers in place of the state server while there is none.</summary>
public sealed class OfflineRequestBehaviour : RequestBehaviour
{
    public override void Send(Request request, BinaryResponseCallback callback) => callback(Status.Success, new Result().encode());
}
