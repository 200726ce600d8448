namespace Engine;

/// <summary>Calls that come once, some seconds on. Each waits in an object that serves again, so that a race can delay things without new memory.</summary>
internal sealed class Delays
{
    private readonly List<Delay> m_waiting = [];

    public void Add<T>(Component owner, float seconds, T state, Action<T> call)
    {
        Delay<T> delay = Delay<T>.Take(state, call);
        (delay.Owner, delay.DueAt) = (owner, Time.Now + seconds);
        m_waiting.Add(delay);
    }

    public void Stop(Component owner)
    {
        foreach (Delay delay in m_waiting)
        {
            delay.Owner = ReferenceEquals(delay.Owner, owner) ? null : delay.Owner;
        }
    }

    /// <summary>Makes the calls that are due. What they add waits for the next frame at least.</summary>
    public void Run()
    {
        int count = m_waiting.Count, kept = 0;
        for (int i = 0; i < count; i++)
        {
            Delay delay = m_waiting[i];
            if (delay.Owner is null)
            {
                delay.Free();
            }
            else if (Time.Now < delay.DueAt)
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
        protected Delay() => Call = _ => CallAndFree();

        /// <summary>Null once nobody waits for the call any more.</summary>
        public Component? Owner { get; set; }

        public double DueAt { get; set; }

        public Action<Component> Call { get; }

        public abstract void Free();

        protected abstract void CallAndFree();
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

        public override void Free()
        {
            (m_state, m_call, Owner) = (default!, null!, null);
            s_free.Push(this);
        }

        protected override void CallAndFree()
        {
            (T state, Action<T> call) = (m_state, m_call);
            Free();
            call(state);
        }
    }
}
