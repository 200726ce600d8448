using Corvane.Ui.Feedback;

namespace Corvane.Screens.Quests;

/// <summary>Tells that the quest in its row is new.</summary>
public sealed class NewQuestNotificationBadge : NotificationBadge
{
    private readonly QuestStateView m_view = null!;

    protected override int? Payload => (int)m_view.Slot;

    protected override void OnEnable()
    {
        m_view.OnSetupComplete += Refresh;
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        m_view.OnSetupComplete -= Refresh;
    }
}
