namespace Quillon;

/// <summary>Calls subscribers at intervals of their own, whatever the frame rate: late calls are made up for, one by one.</summary>
/// <typeparam name="T">The kinds of time that a subscriber may choose from.</typeparam>
public abstract class UpdatePublisher<T> : ISystem where T : struct, Enum
{
    private readonly List<(UpdateHandle Handle, UpdateInfo Info)> m_updates = [];
    private int m_next;

    protected UpdatePublisher() => ProcessManager.SubscribeToAction(this, SystemAction.Update, OnUpdate);

    /// <summary>Calls a subscriber every so many seconds of the given kind of time, and once now if asked to. A subscriber has one subscription at most.</summary>
    public UpdateHandle SubscribeToUpdate(float updateRate, T updateType, IUpdateSubscriber subscriber, bool updateImmediately = false)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(updateRate);
        var handle = new UpdateHandle(updateType, subscriber);
        if (PlaceOf(handle) >= 0)
        {
            throw new ArgumentException("The subscriber has a subscription already.", nameof(subscriber));
        }
        m_updates.Add((handle, new UpdateInfo(updateRate, subscriber)));
        if (updateImmediately)
        {
            subscriber.OnUpdate(0);
        }
        return handle;
    }

    public bool UnsubscribeFromUpdate(UpdateHandle updateHandle)
    {
        int place = PlaceOf(updateHandle);
        if (place < 0)
        {
            return false;
        }
        m_updates.RemoveAt(place);
        m_next -= place < m_next ? 1 : 0;
        return true;
    }

    /// <summary>Moves a subscription on by what has passed of its kind of time.</summary>
    protected abstract void AdvanceUpdateInfo(T updateType, UpdateInfo updateInfo);

    /// <summary>Runs once a frame. Subscribers may come and go meanwhile.</summary>
    protected virtual void OnUpdate(object? context = null)
    {
        for (m_next = 0; m_next < m_updates.Count;)
        {
            (UpdateHandle handle, UpdateInfo info) = m_updates[m_next++];
            AdvanceUpdateInfo(handle.UpdateType, info);
        }
    }

    private int PlaceOf(UpdateHandle handle) => m_updates.FindIndex(update => update.Handle.Equals(handle));

    /// <summary>Names a subscription by its subscriber.</summary>
    public readonly struct UpdateHandle(T updateType, IUpdateSubscriber subscriber) : IEquatable<UpdateHandle>
    {
        private readonly IUpdateSubscriber m_subscriber = subscriber;

        public T UpdateType => updateType;

        public bool Equals(UpdateHandle other) => Equals(m_subscriber, other.m_subscriber);

        public override bool Equals(object? obj) => obj is UpdateHandle other && Equals(other);

        public override int GetHashCode() => m_subscriber?.GetHashCode() ?? 0;
    }

    /// <summary>A subscription and the time since its last call.</summary>
    protected sealed class UpdateInfo(float updateRate, IUpdateSubscriber subscriber)
    {
        private float m_updateTimer;

        public void OnUpdate(float deltaTime)
        {
            for (m_updateTimer += deltaTime; m_updateTimer >= updateRate;)
            {
                m_updateTimer -= updateRate;
                subscriber.OnUpdate(updateRate);
            }
        }
    }
}
