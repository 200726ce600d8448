namespace Quillon;

/// <summary>Is called at even intervals.</summary>
public interface IUpdateSubscriber
{
    void OnUpdate(float delta);
}

/// <summary>Calls subscribers at intervals of their own, whatever the frame rate: late calls are made up for, one by one.</summary>
public abstract class UpdatePublisher<T> : ISystem where T : struct, Enum
{
    private readonly List<UpdateInfo> m_updates = [];
    private int m_next;

    protected UpdatePublisher() => ProcessManager.SubscribeToAction(this, SystemAction.Update, OnUpdate);

    /// <summary>Names a subscription; a subscriber has one at most.</summary>
    public readonly record struct UpdateHandle(T UpdateType, IUpdateSubscriber Subscriber);

    /// <summary>Calls a subscriber every so many seconds of the given kind of time, and once now if asked to.</summary>
    public UpdateHandle SubscribeToUpdate(float updateRate, T updateType, IUpdateSubscriber subscriber, bool updateImmediately = false)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(updateRate);
        if (m_updates.Exists(update => update.Handle.Subscriber.Equals(subscriber)))
        {
            throw new ArgumentException("The subscriber has a subscription already.", nameof(subscriber));
        }
        var handle = new UpdateHandle(updateType, subscriber);
        m_updates.Add(new UpdateInfo(handle, updateRate));
        if (updateImmediately)
        {
            subscriber.OnUpdate(0);
        }
        return handle;
    }

    public bool UnsubscribeFromUpdate(UpdateHandle updateHandle)
    {
        int place = m_updates.FindIndex(update => update.Handle.Subscriber.Equals(updateHandle.Subscriber));
        if (place < 0)
        {
            return false;
        }
        m_updates.RemoveAt(place);
        m_next -= place < m_next ? 1 : 0;
        return true;
    }

    /// <summary>Seconds of a kind of time since the last frame.</summary>
    protected abstract float GetDelta(T updateType);

    private void OnUpdate(object? context)
    {
        for (m_next = 0; m_next < m_updates.Count;)
        {
            UpdateInfo update = m_updates[m_next++];
            update.Advance(GetDelta(update.Handle.UpdateType));
        }
    }

    private sealed class UpdateInfo(UpdateHandle handle, float updateRate)
    {
        private float m_updateTimer;

        public UpdateHandle Handle => handle;

        public void Advance(float delta)
        {
            for (m_updateTimer += delta; m_updateTimer >= updateRate;)
            {
                m_updateTimer -= updateRate;
                handle.Subscriber.OnUpdate(updateRate);
            }
        }
    }
}

/// <summary>The kinds of time of <see cref="UpdatePublisherDeltaTime"/>.</summary>
public enum DeltaTimeType { DeltaTime, SmoothDeltaTime, UnscaledDeltaTime }

public sealed class UpdatePublisherDeltaTime : UpdatePublisher<DeltaTimeType>
{
    protected override float GetDelta(DeltaTimeType updateType) => updateType == DeltaTimeType.UnscaledDeltaTime ? Engine.Time.UnscaledDelta : Engine.Time.Delta;
}

/// <summary>Takes calls with an argument from any thread to the main thread.</summary>
public static class MainThreadGenericDispatcher<T>
{
    public static void AddAction(Action<T> callback, T parameter) => Dispatcher.AddTask(() => callback(parameter));
}
