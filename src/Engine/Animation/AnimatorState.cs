namespace Engine;

/// <summary>A state of an animator: a clip, and the state that follows when it has ended.</summary>
public sealed class AnimatorState
{
    public string Name { get; set; } = "";

    public AnimationClip? Clip { get; set; }

    public float Speed { get; set; } = 1;

    public string Next { get; set; } = "";
}
