using System.Diagnostics.CodeAnalysis;

namespace Quillon;

/// <summary>
/// Messages between those who do not know each other. A message is a value; for each way of calling back it has a handle with subscribers of its own.
/// Objects that serve as messages are not kept alive.
/// </summary>
public abstract class MessageExchangeBase<T> : ISystem where T : notnull
{
    private readonly Dictionary<MessageHashInfo, IExchangeHandle> m_messageInfos = [];

    protected MessageExchangeBase() => ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, OnShutdown);

    /// <summary>Sends all subscribers away; the exchange can be used again afterwards, with new handles.</summary>
    protected virtual void OnShutdown(object? context)
    {
        foreach (IExchangeHandle handle in m_messageInfos.Values)
        {
            handle.Invalidate();
        }
        m_messageInfos.Clear();
    }

    /// <summary>The handle of a message, made when it is first asked for.</summary>
    protected virtual THandle GetExchangeHandleInternal<THandle>(T message) where THandle : class, IExchangeHandle, new()
    {
        if (!m_messageInfos.TryGetValue(new MessageHashInfo(message, typeof(THandle)), out IExchangeHandle? handle))
        {
            m_messageInfos.Add(new MessageHashInfo(message, typeof(THandle)).Weaken(), handle = new THandle());
        }
        return (THandle)handle;
    }

    /// <summary>What tells a handle from all others: its message and how it calls back.</summary>
    private readonly struct MessageHashInfo : IEquatable<MessageHashInfo>
    {
        private readonly int m_messageHash;
        private readonly Type m_callbackType;
        private readonly T? m_message;
        private readonly WeakReference? m_weakMessage;

        public MessageHashInfo(T message, Type callbackType) =>
            (m_messageHash, m_callbackType, m_message) = (message.GetHashCode() ^ callbackType.GetHashCode(), callbackType, message);

        private MessageHashInfo(in MessageHashInfo strong) =>
            (m_messageHash, m_callbackType, m_weakMessage) = (strong.m_messageHash, strong.m_callbackType, new WeakReference(strong.m_message));

        /// <summary>The same without keeping the message alive, unless it is a value or a text.</summary>
        public MessageHashInfo Weaken() => m_message is ValueType or string ? this : new MessageHashInfo(this);

        public bool Equals(MessageHashInfo other) =>
            m_callbackType == other.m_callbackType && TryGetMessage(out T? message) && other.TryGetMessage(out T? asked) && EqualityComparer<T>.Default.Equals(message, asked);

        public override bool Equals(object? obj) => obj is MessageHashInfo other && Equals(other);

        public override int GetHashCode() => m_messageHash;

        private bool TryGetMessage([NotNullWhen(true)] out T? message)
        {
            message = m_weakMessage is null ? m_message : (T?)m_weakMessage.Target;
            return message is not null;
        }
    }
}
