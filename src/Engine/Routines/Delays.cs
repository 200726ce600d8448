namespace Engine;

/// <summary>Calls that come once, some seconds on. Each call waits in an object that serves again, so that a race can delay things without new memory.</summary>
internal sealed class Delays
{
    private readonly List<Delay> m_waiting = [];

    public void Add<T>(Component owner, float seconds, T state, Action<T> call)
    {
        Delay<T> delay = Delay<T>.Take(state, call);
        (delay.Owner, delay.DueAt) = (owner, Time.Now + seconds);
        m_waiting.Add(delay);
    }

    /// <summary>Makes the calls that are due, unless their owner is gone. What they add waits for the next frame at least.</summary>
    public void Run()
    {
        int count = m_waiting.Count, kept = 0;
        for (int i = 0; i < count; i++)
        {
            Delay delay = m_waiting[i];
            if (Time.Now < delay.DueAt)
            {
                m_waiting[kept++] = delay;
            }
            else
            {
                World.Run(delay.Owner, delay.Call, nameof(Component.After));
            }
        }
        m_waiting.RemoveRange(kept, count - kept);
    }

    private abstract class Delay
    {
        protected Delay() => Call = owner => End(EngineObject.IsAlive(owner));

        public Component Owner { get; set; } = null!;

        public double DueAt { get; set; }

        public Action<Component> Call { get; }

        protected abstract void End(bool calls);
    }

    private sealed class Delay<T> : Delay
    {
        private static readonly Stack<Delay<T>> s_free = [];

        private T m_state = default!;
        private Action<T> m_call = null!;

        public static Delay<T> Take(T state, Action<T> call)
        {
            Delay<T> delay = s_free.TryPop(out Delay<T>? free) ? free : new Delay<T>();
            (delay.m_state, delay.m_call) = (state, call);
            return delay;
        }

        protected override void End(bool calls)
        {
            (T state, Action<T> call) = (m_state, m_call);
            (m_state, m_call, Owner) = (default!, null!, null!);
            s_free.Push(this);
            if (calls)
            {
                call(state);
            }
        }
    }
}
