namespace Engine;

/// <summary>A stretch of a timeline that the game gives a meaning.</summary>
public abstract class TimelineTrackClip
{
    public float Start { get; set; }

    public float Duration { get; set; }

    public float End => Start + Duration;

    /// <summary>What people read on the clip.</summary>
    public string DisplayName { get; set; } = "";

    /// <summary>Whether the play head is on the clip.</summary>
    public bool IsPlaying { get; private set; }

    protected virtual void OnBehaviourPlay() { }

    protected virtual void OnBehaviourPause() { }

    internal void SetPlaying(bool playing)
    {
        if (playing == IsPlaying)
        {
            return;
        }
        IsPlaying = playing;
        if (playing)
        {
            OnBehaviourPlay();
        }
        else
        {
            OnBehaviourPause();
        }
    }
}
