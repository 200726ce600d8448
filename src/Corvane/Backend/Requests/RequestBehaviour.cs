namespace Corvane.Backend.Requests;

/// <summary>Carries requests to whoever answers them.</summary>
public abstract class RequestBehaviour
{
    /// <summary>Takes an answer. There may be a body with a bad status, and a good status without a body.</summary>
    public delegate void BinaryResponseCallback(Status status, byte[]? responseData);

    /// <summary>How a request ended.</summary>
    public enum Status
    {
        Success = 0,

        /// <summary>It could not be sent.</summary>
        ConnectionFailure = 1,

        /// <summary>The answer makes no sense.</summary>
        MalformedResponse = 2,
        ServerError = 3,
        Unauthorized = 4,
        Forbidden = 5,
        NotFound = 6,
        UnknownError = 7,

        /// <summary>It was sent, but not answered.</summary>
        Timeout = 8,

        /// <summary>The login does not count any more.</summary>
        LoginTimeOut = 9,

        /// <summary>The game itself let go of it: there is no such endpoint, or the game was being reloaded.</summary>
        Dropped = 10,
    }

    /// <summary>Sends a request. The callback comes exactly once, on the main thread, perhaps before this returns.</summary>
    public abstract void Send(Request request, BinaryResponseCallback callback);
}
