using Protocol;
using Tarvo.Enums;
using static Corvane.Backend.Requests.RequestBehaviour;

namespace Corvane.Backend.Requests;

/// <summary>Sends the game's requests to the state server one after another. Each is answered exactly once.</summary>
public static class RESTQueue
{
    private static readonly List<RESTCall> s_queue = [];
    private static RESTCall? s_callInProgress;
    private static bool s_isHeld;

    /// <summary>Comes when somebody asks while there is nobody who could answer.</summary>
    internal static event Action? OnAskedInVain;

    /// <summary>A request is under way.</summary>
    public static bool CallInProgress => s_callInProgress is not null;

    /// <summary>The request under way will be sent again, so that its answer does not count.</summary>
    internal static bool ResendsLast { get; private set; }

    internal static IEnumerable<RESTPrediction.PredicitionData> Predictions => s_queue.Select(call => call.PredictionMetaData).OfType<RESTPrediction.PredicitionData>();

    /// <summary>Asks the state server for something in the player's name. Without such an endpoint the answer is a failure, too.</summary>
    /// <param name="endPoint">What is asked.</param>
    /// <param name="request">What it takes, as it is now; null for nothing.</param>
    /// <param name="callback">Takes the answer: one of the handlers that <see cref="RESTDispatch"/> makes.</param>
    /// <param name="predictionMetaData">What it will change, for <see cref="RESTPrediction"/>.</param>
    /// <param name="addToFront">It comes before all that still wait.</param>
    /// <param name="timeout">The seconds after which nobody waits any longer.</param>
    public static void PostWithAuthorization(
        Endpoints endPoint,
        EncodableMessage? request,
        BinaryResponseCallback callback,
        RESTPrediction.PredicitionData? predictionMetaData = null,
        bool addToFront = false,
        float timeout = Request.DefaultTimeout) => PostWithAuthorization(endPoint, request?.encode() ?? [], callback, predictionMetaData, addToFront, timeout);

    /// <summary>The same with a request that is written already.</summary>
    internal static void PostWithAuthorization(
        Endpoints endPoint,
        byte[] body,
        BinaryResponseCallback callback,
        RESTPrediction.PredicitionData? predictionMetaData = null,
        bool addToFront = false,
        float timeout = Request.DefaultTimeout)
    {
        var call = new RESTCall(endPoint, body, callback, timeout) { PredictionMetaData = predictionMetaData };
        s_queue.Insert(!addToFront ? s_queue.Count : CallInProgress ? 1 : 0, call);
        if (s_isHeld)
        {
            OnAskedInVain?.Invoke();
            NoteOutfit();
        }
        if (predictionMetaData is not null)
        {
            RESTPrediction.OnChanged.Invoke();
        }
        SendNext();
    }

    /// <summary>Sends the request under way once more when its answer has come: somebody else answers now.</summary>
    public static void ResendLast() => ResendsLast = CallInProgress;

    /// <summary>Lets requests wait: there is nobody yet, or nobody any more, who could answer them.</summary>
    internal static void Hold() => s_isHeld = true;

    /// <summary>Sends the request that got no answer once more, unless it may have been heard and must not come twice: then whoever asked is told.</summary>
    internal static void ResendLost(bool wasHeard) => ResendsLast = s_callInProgress is { } call && (!wasHeard || OfflineRequestBehaviour.IsChoice(call.EndPoint));

    /// <summary>Sends what has waited.</summary>
    internal static void Release()
    {
        s_isHeld = false;
        SendNext();
    }

    /// <summary>Has this device take note of what the player has chosen and no server has heard: the next login tells it.</summary>
    internal static void KeepChoices()
    {
        foreach (RESTCall call in s_queue.Where(call => !call.IsAnswered && OfflineRequestBehaviour.IsChoice(call.EndPoint)).ToArray())
        {
            new OfflineRequestBehaviour().Send(new Request(EndpointManager.OfflineUrl, call.Body, Endpoint: call.EndPoint), (status, data) => Answer(call, status, data));
        }
    }

    /// <summary>Drops everything, also what is under way, and says so to whoever asked: the game begins anew and waits for no answer.</summary>
    internal static void Reset()
    {
        RESTCall[] open = [.. s_queue.Where(call => !call.IsAnswered)];
        s_queue.Clear();
        (s_callInProgress, ResendsLast, s_isHeld) = (null, false, false);
        foreach (RESTCall call in open)
        {
            Answer(call, Status.Dropped, null);
        }
    }

    /// <summary>
    /// Who races, with what, and how the banner looks counts here at once while the server is lost: pages that open again show it, and it outlives the game. The server
    /// hears of it all the same.
    /// </summary>
    private static void NoteOutfit()
    {
        if (!s_isHeld || ResendsLast || AccountManager.Instance is not { Status: AccountManager.AccountManagerStatus.Waiting })
        {
            return;
        }
        foreach (RESTCall call in s_queue.Where(call => !call.IsNoted && OfflineRequestBehaviour.IsOutfit(call.EndPoint)).ToArray())
        {
            call.IsNoted = true;
            new OfflineRequestBehaviour().Send(new Request(EndpointManager.OfflineUrl, call.Body, Endpoint: call.EndPoint), RESTDispatch.BinaryResponseHandler);
        }
    }

    private static void SendNext()
    {
        if (s_callInProgress is null && !s_isHeld && s_queue.Count > 0)
        {
            s_callInProgress = s_queue[0];
            Send(s_queue[0]);
        }
    }

    private static void Send(RESTCall call)
    {
        if (EndpointManager.TryGetEndPoint(call.EndPoint, out Uri? uri))
        {
            RESTClient.Send(new Request(uri, call.Body, RESTClient.AccessToken, call.Timeout, call.EndPoint), (status, data) => OnAnswer(call, status, data));
        }
        else
        {
            OnAnswer(call, Status.Dropped, null);
        }
    }

    private static void OnAnswer(RESTCall call, Status status, byte[]? data)
    {
        if (call != s_callInProgress)
        {
            return;
        }
        RESTPrediction.PredicitionData? prediction = call.PredictionMetaData;
        Answer(call, status, data);
        if (ResendsLast)
        {
            (ResendsLast, call.IsAnswered, call.PredictionMetaData, s_callInProgress) = (false, false, prediction, null);
            if (prediction is not null)
            {
                RESTPrediction.OnChanged.Invoke();
            }
            NoteOutfit();
            SendNext();
            return;
        }
        // What the answer made others ask for is in the queue before the next request is chosen.
        Dispatcher.AddTask(() =>
        {
            if (call == s_callInProgress)
            {
                s_queue.Remove(call);
                s_callInProgress = null;
                NoteOutfit();
                SendNext();
            }
        });
    }

    private static void Answer(RESTCall call, Status status, byte[]? data)
    {
        bool wasPredicted = call.PredictionMetaData is not null;
        (call.PredictionMetaData, call.IsAnswered) = (null, true);
        call.Callback.CallEach(callback => callback(status, data));
        if (wasPredicted)
        {
            RESTPrediction.OnChanged.Invoke();
        }
    }

    private sealed class RESTCall(Endpoints endPoint, byte[] body, BinaryResponseCallback callback, float timeout)
    {
        public Endpoints EndPoint => endPoint;

        public byte[] Body => body;

        public BinaryResponseCallback Callback => callback;

        public float Timeout => timeout;

        public RESTPrediction.PredicitionData? PredictionMetaData { get; set; }

        public bool IsAnswered { get; set; }

        /// <summary>This device has taken note of it, too.</summary>
        public bool IsNoted { get; set; }
    }
}
