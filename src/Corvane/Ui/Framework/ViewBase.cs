namespace Corvane.Ui.Framework;

/// <summary>A part of a screen that shows one piece of data. Its owner hands it what to show and shuts it down later.</summary>
public abstract class ViewBase : Component
{
    private Action? m_atShutdown;

    public FastAction? OnSetupComplete { get; set; }

    public FastAction? OnShutdownComplete { get; set; }

    /// <summary>Whether the view shows something.</summary>
    public Observable<bool> IsSetup { get; } = new();

    /// <summary>What the view was set up with last.</summary>
    public ViewParameters? ViewParameters { get; private set; }

    public RectTransform RectTransform => (RectTransform)Transform;

    public void Setup(ViewParameters? viewParams)
    {
        ViewParameters = viewParams;
        OnSetup(viewParams);
        IsSetup.Assign(true);
        OnSetupComplete.Invoke();
    }

    /// <summary>Lets go of what the view shows; nothing when it shows nothing.</summary>
    public void Shutdown()
    {
        if (IsSetup)
        {
            OnShutdown();
            Action? undo = m_atShutdown;
            m_atShutdown = null;
            undo?.Invoke();
            IsSetup.Assign(false);
            OnShutdownComplete.Invoke();
        }
    }

    public void Refresh(ViewParameters? viewParams)
    {
        Shutdown();
        Setup(viewParams);
    }

    public virtual void SetActive(bool active) => SceneObject.SetActive(active);

    /// <summary>Keeps the second half of what a set-up begins, such as taking a listener off again; it comes once, at the next shutdown.</summary>
    protected void AtShutdown(Action undo) => m_atShutdown += undo;

    protected abstract void OnSetup(ViewParameters? viewParams);

    protected virtual void OnShutdown() { }
}

/// <summary>A view that shows one kind of data. Handed another kind, or none, it says so and keeps what it shows.</summary>
public abstract class ViewBase<T> : ViewBase where T : ViewParameters
{
    protected sealed override void OnSetup(ViewParameters? viewParams)
    {
        if (viewParams is T parameters)
        {
            OnSetup(parameters);
        }
        else
        {
            QXOutput.LogError($"{GetType().Name} needs {typeof(T).Name}, not {viewParams?.GetType().Name ?? "nothing"}");
        }
    }

    protected abstract void OnSetup(T parameters);
}
