namespace Corvane.Race.Simulation;

/// <summary>Something that happens to a racer for a while.</summary>
public abstract class EffectComponentBase
{
    public bool IsActive { get; private set; }

    /// <summary>Seconds; the largest number has no end.</summary>
    public float TimeRemaining { get; private set; }

    /// <summary>Begins, unless it is under way; tells whether it did.</summary>
    public bool Begin(float length)
    {
        if (IsActive)
        {
            return false;
        }
        (IsActive, TimeRemaining) = (true, length);
        OnBegin();
        return true;
    }

    public virtual void Update(float timeDelta)
    {
        if (TimeRemaining is 0 or float.MaxValue)
        {
            return;
        }
        if (timeDelta < TimeRemaining)
        {
            TimeRemaining -= timeDelta;
            return;
        }
        Reset();
        OnEnd();
    }

    /// <summary>Breaks it off.</summary>
    public virtual void Reset() => (IsActive, TimeRemaining) = (false, 0);

    protected virtual void OnBegin()
    {
    }

    protected virtual void OnEnd()
    {
    }
}
