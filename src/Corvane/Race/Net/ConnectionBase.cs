using Protocol;

namespace Corvane.Race.Net;

/// <summary>A session's way to its race server.</summary>
public abstract class ConnectionBase
{
    /// <summary>Comes once the connection is open.</summary>
    public event Action? OnConnectionConnected;

    /// <summary>Comes when the connection is closed for good, with the code and the reason.</summary>
    public event Action<int, string>? OnConnectionClosed;

    public bool IsOpen { get; private set; }

    public abstract void DoConnect();

    /// <summary>Sends a message; the callback comes once it is handled. The message may be used again when this returns.</summary>
    public abstract void DoSendMessage(EncodableMessage message, Action? callback = null);

    public abstract void DoClose(int code, string reason);

    /// <summary>Ends the connection; nothing of it reaches the session afterwards.</summary>
    public virtual void Destroy()
    {
        (OnConnectionConnected, OnConnectionClosed) = (null, null);
        IsOpen = false;
    }

    protected void HandleConnected()
    {
        IsOpen = true;
        OnConnectionConnected?.Invoke();
    }

    protected void HandleDisconnected(int code, string reason)
    {
        IsOpen = false;
        OnConnectionClosed?.Invoke(code, reason);
    }
}
