using Corvane.Meta.Roster;
using Corvane.Ui.Feedback;

namespace Corvane.Race.Presentation;

/// <summary>Shows in the order of the race who has just been hit, and by what.</summary>
public sealed class EmotesManager : Component
{
    private readonly List<EmoteElement> m_elements = [];

    protected override void OnEnable() => QXEventDispatch.RegisterInterest(EventNames.OnQueueFeedbackMessage, this);

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnQueueFeedbackMessage(FeedbackMessage message)
    {
        if (message is AttackFeedbackMessage { DidBreakShield: false } attack)
        {
            GetComponentsInChildren(includeInactive: false, m_elements);
            foreach (EmoteElement element in m_elements)
            {
                if (element.Player is { } player && player.CharacterId == attack.VictimCharacter && player.TeamID == attack.VictimTeamID)
                {
                    element.Show(GlimletManager.GetRaceSpriteFor(attack.PowerupUsed));
                }
            }
        }
    }
}
