namespace Engine;

/// <summary>Acts for a row in each frame in which its timeline plays.</summary>
public abstract class TimelineMixer
{
    protected internal abstract void ProcessFrame(TimelinePlayer player);
}
