using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>The same about racers level with or behind that place.</summary>
public sealed class BehaviourCondition_CharacterIsCloseBehind : BehaviourCondition_CharacterIsClose
{
    protected override bool IsWithin(float distanceFromEnd, float reference) => reference <= distanceFromEnd && base.IsWithin(distanceFromEnd, reference);
}
