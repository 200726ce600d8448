using System.Reflection;

namespace Engine;

/// <summary>Calls the components that take part in each step of a frame, by execution order, then by when they were enabled.</summary>
internal sealed class ComponentSteps
{
    private static readonly Dictionary<Type, TypeInfo> s_types = [];

    private readonly List<Entry> m_starting = [];
    private readonly StepList m_fixedUpdates = new(ComponentCall.FixedUpdate);
    private readonly StepList m_updates = new(ComponentCall.Update);
    private readonly StepList m_lateUpdates = new(ComponentCall.LateUpdate);
    private long m_enabled;

    public void Add(Component component)
    {
        component.Life.EnabledAt = ++m_enabled;
        if (component.Life.Started)
        {
            Join(component);
        }
        else
        {
            m_starting.Add(new Entry(component, m_enabled, TypeOf(component).Order));
        }
    }

    /// <summary>Takes the component out of all steps, at once; its places are cleared when a step next passes them.</summary>
    public void Remove(Component component) => component.Life.EnabledAt = 0;

    /// <summary>Runs <c>Start</c> of all that is new and enabled, also of what these calls create.</summary>
    public void RunStarts()
    {
        while (m_starting.Count > 0)
        {
            List<Entry> batch = Pool<Entry>.Take();
            batch.AddRange(m_starting);
            m_starting.Clear();
            batch.Sort(Entry.InOrder);
            foreach (Entry entry in batch)
            {
                if (entry.IsCurrent)
                {
                    entry.Component.Life.Started = true;
                    Join(entry.Component);
                    World.Call(entry.Component, ComponentCall.Start);
                }
            }
            Pool<Entry>.Return(batch);
        }
    }

    public void RunFixedUpdates() => m_fixedUpdates.Run();

    public void RunUpdates() => m_updates.Run();

    public void RunLateUpdates() => m_lateUpdates.Run();

    private void Join(Component component)
    {
        TypeInfo type = TypeOf(component);
        var entry = new Entry(component, component.Life.EnabledAt, type.Order);
        if (type.FixedUpdates)
        {
            m_fixedUpdates.Add(entry);
        }
        if (type.Updates)
        {
            m_updates.Add(entry);
        }
        if (type.LateUpdates)
        {
            m_lateUpdates.Add(entry);
        }
    }

    private static TypeInfo TypeOf(Component component)
    {
        Type type = component.GetType();
        if (!s_types.TryGetValue(type, out TypeInfo info))
        {
            int order = type.GetCustomAttribute<ExecutionOrderAttribute>()?.Order ?? 0;
            info = new TypeInfo(order, Overrides(nameof(Component.FixedUpdate)), Overrides(nameof(Component.Update)), Overrides(nameof(Component.LateUpdate)));
            s_types[type] = info;
        }
        return info;

        bool Overrides(string method)
        {
            MethodInfo own = typeof(Component).GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic)!;
            for (Type? t = type; t != typeof(Component) && t is not null; t = t.BaseType)
            {
                MethodInfo? found = t.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly, Type.EmptyTypes);
                if (found is not null && found.GetBaseDefinition() == own)
                {
                    return true;
                }
            }
            return false;
        }
    }

    private readonly record struct TypeInfo(int Order, bool FixedUpdates, bool Updates, bool LateUpdates);

    /// <summary>A component's place in a step, valid until the component is next switched off.</summary>
    private readonly record struct Entry(Component Component, long EnabledAt, int Order)
    {
        public static readonly Comparison<Entry> InOrder = (a, b) =>
            a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.EnabledAt.CompareTo(b.EnabledAt);

        public bool IsCurrent => Component.Life.EnabledAt == EnabledAt;
    }

    /// <summary>The components of one step, in a row for each execution order.</summary>
    private sealed class StepList(ComponentCall call)
    {
        private readonly List<Row> m_rows = [];
        private int m_running = -1;

        public void Add(Entry entry)
        {
            int place = 0;
            while (place < m_rows.Count && m_rows[place].Order < entry.Order)
            {
                place++;
            }
            if (place == m_rows.Count || m_rows[place].Order != entry.Order)
            {
                m_rows.Insert(place, new Row(entry.Order));
                if (place <= m_running)
                {
                    m_running++;
                }
            }
            m_rows[place].Add(entry);
        }

        public void Run()
        {
            for (m_running = 0; m_running < m_rows.Count; m_running++)
            {
                m_rows[m_running].Sort();
                Run(m_rows[m_running].Entries);
            }
            m_running = -1;
        }

        private void Run(List<Entry> entries)
        {
            int count = entries.Count, kept = 0;
            for (int i = 0; i < count; i++)
            {
                Entry entry = entries[i];
                if (entry.IsCurrent)
                {
                    entries[kept++] = entry;
                    World.Call(entry.Component, call);
                }
            }
            entries.RemoveRange(kept, count - kept);
        }

        /// <summary>Components of one execution order. One that starts late takes the place that its enabling gives it.</summary>
        private sealed class Row(int order)
        {
            private bool m_unsorted;

            public int Order => order;

            public List<Entry> Entries { get; } = [];

            public void Add(Entry entry)
            {
                m_unsorted |= Entries.Count > 0 && Entries[^1].EnabledAt > entry.EnabledAt;
                Entries.Add(entry);
            }

            public void Sort()
            {
                if (m_unsorted)
                {
                    Entries.Sort(Entry.InOrder);
                    m_unsorted = false;
                }
            }
        }
    }
}
