using System.Collections;
using Corvane.Backend.Requests;
using Tarvo.Enums;

namespace Corvane.Backend;

/// <summary>Asks any gatekeeper which server to use. The game's own way in is <see cref="URLManager"/>, which knows what its gatekeeper says beyond that.</summary>
/// <param name="gateKeeperUrl">Where the gatekeeper is.</param>
public sealed class GateKeeperCommunicator(Uri gateKeeperUrl)
{
    /// <summary>What is told to the gatekeeper.</summary>
    public Hashtable Body { get; } = [];

    /// <summary>What it said last; null before that and when it could not be understood.</summary>
    public GateKeeperResponse? Response { get; private set; }

    /// <summary>Asks. The callback comes exactly once; a refusal is an answer, too.</summary>
    public void RequestEntryPoint(Action<RequestBehaviour.Status> callback, float timeoutSeconds = HTTPRequestBehaviour.DefaultTimeout)
    {
        if (!HTTPRequestBehaviour.Post<JSONHashtable>(gateKeeperUrl, Body, (status, answer) => callback(UnpackResponse(status, answer)), timeout: timeoutSeconds))
        {
            callback(UnpackResponse(RequestBehaviour.Status.ConnectionFailure, null));
        }
    }

    /// <summary>An answer that neither refuses nor names a server makes no sense.</summary>
    private RequestBehaviour.Status UnpackResponse(RequestBehaviour.Status status, JSONHashtable? answer)
    {
        // the answer itself is gone when the callback returns
        var payload = answer?.GetObject("payload")?.Clone() as JSONHashtable;
        Response = answer is null || !answer.TryGetInt("code", out int code) ? null
            : code != 0 ? new GateKeeperResponse((ErrorCodes)code, "", payload)
            : answer.GetString("server") is { Length: > 0 } server ? new GateKeeperResponse(0, server, payload, answer.GetString("accessToken"))
            : null;
        return Response is null && status == RequestBehaviour.Status.Success ? RequestBehaviour.Status.MalformedResponse : status;
    }
}
