using Corvane.Data;
using Corvane.Race.Simulation.EventModes;
using Corvane.Race.Track.Collectables;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>The special parts that a racer plays in a race.</summary>
public partial class Character
{
    private readonly List<CharacterModifierEvent> m_modifierEvents = [];

    /// <summary>The part of a kind that the racer plays, or null.</summary>
    public T? GetModifierEvent<T>() where T : CharacterModifierEvent => m_modifierEvents.OfType<T>().FirstOrDefault();

    private void StartModifierEvents()
    {
        foreach (Modifier modifier in Modifiers)
        {
            if (MakeModifierEvent(modifier) is { } made)
            {
                m_modifierEvents.Add(made);
            }
        }
        m_modifierEvents.ForEach(part => part.Start());
    }

    private CharacterModifierEvent? MakeModifierEvent(Modifier modifier) => modifier switch
    {
        Modifier.SlipstreamMayhemLeader when GameplayModifierDefinition.Get(GameplayModifier.SlipstreamMayhem) is { } definition => new SlipstreamMayhemLeaderEvent(this, definition),
        Modifier.GrimbotBlastLeader when GameplayModifierDefinition.Get(GameplayModifier.GrimbotBlast) is { } definition => new GrimbotBlastLeaderEvent(this, definition),
        Modifier.CollectablesLeader when CollectablesCommunityChallengeConfiguration.Active is { } set
            => new CollectablesLeaderEvent(this, set, GameplayModifierDefinition.Get(GameplayModifier.Collectables)?.CanTeammatesCollect == true),
        Modifier.TimeTrialParticipant => new TimeTrialParticipantEvent(this),
        _ => null,
    };

    private void UpdateModifierEvents()
    {
        foreach (CharacterModifierEvent part in m_modifierEvents)
        {
            part.Update();
        }
    }
}
