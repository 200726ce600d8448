namespace Protocol;

/// <summary>Hears of a message that no event took; the buffer stands at its body.</summary>
public delegate void PacketDelegate(int type, ref NetworkBuffer buffer);

/// <summary>Hears of a message that could not be decoded or whose handler failed.</summary>
public delegate void DispatchErrorDelegate(Exception ex, int type, ref NetworkBuffer buffer);

/// <summary>What the dispatchers of all protocols share: which event a message goes to, and what happens to the others.</summary>
public abstract class MessageDispatcher
{
    /// <summary>Takes messages whose id belongs to no class that arrives.</summary>
    public event PacketDelegate? OnUnknownPacket;

    /// <summary>Takes messages that nobody listens to.</summary>
    public event PacketDelegate? OnUnhandledPacket;

    public event DispatchErrorDelegate? OnDispatchError;

    /// <summary>Takes the failures that <see cref="OnDispatchError"/> has no handler for, so that none vanishes.</summary>
    public static Action<string> LogError { get; set; } = Console.Error.WriteLine;

    protected enum Outcome { Handled, Unhandled, Unknown }

    /// <summary>Decodes the body in the buffer and raises the event of its class.</summary>
    public void Dispatch(int type, ref NetworkBuffer buffer)
    {
        try
        {
            Outcome outcome = DispatchKnown(type, ref buffer);
            if (outcome == Outcome.Unknown && OnUnknownPacket is { } unknown)
            {
                unknown(type, ref buffer);
            }
            else if (outcome != Outcome.Handled)
            {
                OnUnhandledPacket?.Invoke(type, ref buffer);
            }
        }
        catch (Exception failure)
        {
            if (OnDispatchError is { } handlers)
            {
                handlers(failure, type, ref buffer);
            }
            else
            {
                LogError($"Message {type} failed: {failure}");
            }
        }
    }

    protected abstract Outcome DispatchKnown(int type, ref NetworkBuffer buffer);

    protected static bool Trigger<T>(Action<T>? handlers, T message)
    {
        handlers?.Invoke(message);
        return handlers is not null;
    }

    /// <summary>A message without handlers is not even decoded.</summary>
    protected static Outcome Decode<T>(Action<T>? handlers, ref NetworkBuffer buffer) where T : Message<T>, new()
    {
        if (handlers is null)
        {
            return Outcome.Unhandled;
        }
        handlers(Message<T>.decode(ref buffer));
        return Outcome.Handled;
    }

    /// <summary>The same for messages that come all the time: each is read into the one before, so that whoever hears of it keeps nothing of it.</summary>
    protected static Outcome Decode<T>(Action<T>? handlers, T kept, ref NetworkBuffer buffer) where T : Message<T>, new()
    {
        if (handlers is null)
        {
            return Outcome.Unhandled;
        }
        kept.Reset();
        kept.decodeInto(ref buffer);
        handlers(kept);
        return Outcome.Handled;
    }
}
