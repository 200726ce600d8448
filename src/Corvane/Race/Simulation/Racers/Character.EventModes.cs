using System.Diagnostics.CodeAnalysis;
using Corvane.Data.Racing;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>The special parts that a racer plays in a race.</summary>
public partial class Character
{
    private readonly List<CharacterModifierEvent> m_modifierEvents = [];

    /// <summary>The part of a kind that the racer plays; false when it plays none.</summary>
    public bool TryGetModifierEvent<T>([NotNullWhen(true)] out T? found) where T : CharacterModifierEvent
    {
        found = null;
        foreach (CharacterModifierEvent part in m_modifierEvents)
        {
            found ??= part as T;
        }
        return found is not null;
    }

    private void StartModifierEvents()
    {
        foreach (Modifier modifier in Modifiers)
        {
            if (InitialiseCharacterModifier(modifier) is { } made)
            {
                m_modifierEvents.Add(made);
            }
        }
        m_modifierEvents.ForEach(part => part.Start());
    }

    /// <summary>Null when the definitions say nothing about the part, and, with an error, when there is nothing to make it from.</summary>
    private CharacterModifierEvent? InitialiseCharacterModifier(Modifier modifier)
    {
        switch (modifier)
        {
            case Modifier.SlipstreamMayhemLeader:
                return GameplayModifierDefinition.Get(GameplayModifier.SlipstreamMayhem) is { } mayhem ? new SlipstreamMayhemLeaderEvent(this, mayhem) : null;
            case Modifier.GrimbotBlastLeader:
                return GameplayModifierDefinition.Get(GameplayModifier.GrimbotBlast) is { } blast ? new GrimbotBlastLeaderEvent(this, blast) : null;
            case Modifier.TimeTrialParticipant:
                return new TimeTrialParticipantEvent(this);
            case Modifier.CollectablesLeader when CollectablesCommunityChallengeConfiguration.Active is { } set:
                return new CollectablesLeaderEvent(this, set, GameplayModifierDefinition.Get(GameplayModifier.Collectables)?.CanTeammatesCollect == true);
            case Modifier.CollectablesLeader:
                QXOutput.LogError("Could not find a config for the Collectables Community Challenge.");
                return null;
            default:
                QXOutput.LogError($"Unsupported character modifier '{modifier}'.");
                return null;
        }
    }

    private void UpdateModifierEvents()
    {
        foreach (CharacterModifierEvent part in m_modifierEvents)
        {
            part.Update();
        }
    }
}
