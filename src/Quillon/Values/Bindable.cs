using System.ComponentModel;

namespace Quillon;

/// <summary>A value that a view publishes and controls show. The first one written is always announced, later ones when they differ.</summary>
public sealed class Bindable<T> : Observable<T>, IBindable
{
    private readonly IEqualityComparer<T> m_comparer;

    /// <summary>
    /// Followed by free places. While they are called, changes are made to another array, so that the calls go to those of before. An array, since
    /// copied views keep their own.
    /// </summary>
    private Action?[] m_listeners = [];
    private int m_calls;
    private Bindable<T>? m_boundTo;
    private T m_value;
    private bool m_initialised;

    /// <summary>The value, if it tells of changes inside of it.</summary>
    private INotifyPropertyChanged? m_propertyChange;

    public Bindable() : this(default(T)!)
    {
    }

    public Bindable(IEqualityComparer<T> comparer) : this(default!, comparer)
    {
    }

    public Bindable(T defaultValue, IEqualityComparer<T>? comparer = null) : base(defaultValue, comparer)
    {
        m_value = defaultValue;
        m_comparer = comparer ?? EqualityComparer<T>.Default;
    }

    /// <summary>The value, or that of the bindable which this one follows; what is written meanwhile is dropped.</summary>
    public new T Value
    {
        get => m_boundTo is { } followed ? followed.Value : m_value;
        set
        {
            if (m_boundTo is null)
            {
                SetValue(value);
            }
        }
    }

    public static implicit operator T(Bindable<T> bindable) => bindable.Value;

    public object? GetValue() => Value;

    public void PassTo(IValueTaker taker) => taker.Take(Value);

    public Type GetBindableType() => typeof(T);

    public void AddListener(Action listener)
    {
        int count = Array.IndexOf(m_listeners, null);
        if (count < 0)
        {
            count = m_listeners.Length;
            Array.Resize(ref m_listeners, Math.Max(1, count * 2));
        }
        else if (m_calls > 0)
        {
            m_listeners = [.. m_listeners];
        }
        m_listeners[count] = listener;
    }

    public void RemoveListener(Action listener)
    {
        int place = Array.IndexOf(m_listeners, listener);
        if (place < 0)
        {
            return;
        }
        m_listeners = m_calls > 0 ? [.. m_listeners] : m_listeners;
        Array.Copy(m_listeners, place + 1, m_listeners, place, m_listeners.Length - place - 1);
        m_listeners[^1] = null;
    }

    /// <summary>Announces a change inside the value.</summary>
    public void MarkChanged()
    {
        FireChangeEvent();
        ValueUpdated();
    }

    /// <summary>Follows another bindable from now on, or none.</summary>
    public void BindTo(Bindable<T>? target)
    {
        if (ReferenceEquals(target, m_boundTo))
        {
            return;
        }
        m_boundTo?.RemoveListener(MarkChanged);
        m_boundTo = target;
        target?.AddListener(MarkChanged);
        MarkChanged();
    }

    public void Unbind() => BindTo(null);

    private void SetValue(T value)
    {
        if (m_initialised && m_comparer.Equals(m_value, value))
        {
            return;
        }
        m_propertyChange?.PropertyChanged -= OnPropertyChanged;
        m_value = value;
        Assign(value);
        FireChangeEvent();
        m_initialised = true;
        m_propertyChange = value as INotifyPropertyChanged;
        m_propertyChange?.PropertyChanged += OnPropertyChanged;
    }

    private void OnPropertyChanged(object? sender, PropertyChangedEventArgs arguments) => MarkChanged();

    private void FireChangeEvent()
    {
        m_calls++;
        try
        {
            foreach (Action? listener in m_listeners)
            {
                listener?.Invoke();
            }
        }
        finally
        {
            m_calls--;
        }
    }
}
