namespace Corvane.Ui.Framework;

/// <summary>What a view is to show. Two of them are equal when they are of one class: they say which kind of data is shown, not which.</summary>
public class ViewParameters
{
    public virtual object Clone() => MemberwiseClone();

    public override bool Equals(object? obj) => obj is ViewParameters && obj.GetType() == GetType();

    /// <summary>Tells one object from the other, so that lists find the place of an entry.</summary>
    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);
}

/// <summary>A part of a screen that shows one piece of data. Its owner hands it what to show and shuts it down later.</summary>
public abstract class ViewBase : Component
{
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

    protected abstract void OnSetup(ViewParameters? viewParams);

    protected virtual void OnShutdown() { }
}
