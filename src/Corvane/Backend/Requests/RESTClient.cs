using Protocol;

namespace Corvane.Backend.Requests;

/// <summary>The one way from the game to its servers, or to what answers in their place while there are none.</summary>
public static class RESTClient
{
    private static RequestBehaviour s_currentRequestBehaviour = new OfflineRequestBehaviour();

    /// <summary>Who answers.</summary>
    public enum RESTMode { HTTP, Offline }

    public static RESTMode ActiveRESTMode { get; private set; } = RESTMode.Offline;

    /// <summary>The game runs without a server.</summary>
    public static bool IsOffline => ActiveRESTMode == RESTMode.Offline;

    /// <summary>Proves to the state server who plays; null before the login.</summary>
    internal static string? AccessToken { get; set; }

    /// <summary>The path of the request that was answered last. It names no server, so that a report can hold it.</summary>
    internal static string AnsweredPath { get; private set; } = "";

    /// <summary>Changes who answers from now on. What was sent before is still answered by whoever got it.</summary>
    public static void SetRESTMode(RESTMode mode)
    {
        ActiveRESTMode = mode;
        s_currentRequestBehaviour = mode == RESTMode.Offline ? new OfflineRequestBehaviour() : new HTTPRequestBehaviour();
    }

    /// <summary>Sends a request. The callback comes exactly once, on the main thread, perhaps before this returns.</summary>
    public static void Send(Request request, RequestBehaviour.BinaryResponseCallback callback) => s_currentRequestBehaviour.Send(request, (status, data) =>
    {
        AnsweredPath = request.Uri.AbsolutePath;
        callback(status, data);
    });

    /// <summary>The same for answers that are a message of a certain kind. The callback gets null for every other one.</summary>
    public static void Send<T>(Request request, Action<T?> callback) where T : Message<T>, new() => Send(request, (status, data) => callback(Decode<T>(request, status, data)));

    private static T? Decode<T>(Request request, RequestBehaviour.Status status, byte[]? data) where T : Message<T>, new()
    {
        if (status != RequestBehaviour.Status.Success || data is null)
        {
            return null;
        }
        try
        {
            return Message<T>.decode(data);
        }
        catch (IndexOutOfRangeException failure)
        {
            QXOutput.LogError($"The answer to {request.Uri.AbsolutePath} cannot be read: {failure.Message}");
            return null;
        }
    }
}
