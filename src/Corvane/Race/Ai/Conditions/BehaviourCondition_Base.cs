namespace Corvane.Race.Ai;

/// <summary>A question to the race. It guards its own children, and can be entered only while the answer is yes, or no when inverted.</summary>
public abstract class BehaviourCondition_Base : Behaviour_Character
{
    public bool Invert;

    /// <summary>Asks the question for one runner.</summary>
    public abstract bool TestCondition(AIMemory memory);

    public override bool CanEnter(AIMemory memory) => TestCondition(memory) != Invert && base.CanEnter(memory);

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta) =>
        TestCondition(memory) == Invert ? BehaviourStates.Failure : base.OnUpdate(memory, timeDelta);
}
