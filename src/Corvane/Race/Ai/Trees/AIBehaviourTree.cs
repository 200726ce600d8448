namespace Corvane.Race.Ai;

/// <summary>A behaviour tree as its file holds it.</summary>
public sealed class AIBehaviourTree
{
    /// <summary>The root.</summary>
    public Behaviour_Base? Behaviour;

    public void Load() => Behaviour?.Load();
}
