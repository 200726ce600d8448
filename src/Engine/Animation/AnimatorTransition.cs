namespace Engine;

/// <summary>A trigger's way from some states, or from any, to another.</summary>
public sealed class AnimatorTransition
{
    public string Trigger
    {
        get;
        set => (field, Hash) = (value, Animator.StringToHash(value));
    } = "";

    public string[] From { get; set; } = [];

    public string To { get; set; } = "";

    internal int Hash { get; private set; }
}
