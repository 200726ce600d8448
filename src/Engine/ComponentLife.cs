namespace Engine;

/// <summary>How far a component has come in its life.</summary>
internal struct ComponentLife
{
    public bool Awake;
    public bool Active;
    public bool Started;
    public bool Destroying;

    /// <summary>Set by the first routine, so that nobody looks for those of the many components that never have one.</summary>
    public bool HasRoutines;

    /// <summary>Counts up with each enabling: what was enabled first runs first.</summary>
    public long EnabledAt;
}
