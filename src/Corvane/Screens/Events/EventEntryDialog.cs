using Corvane.Backend.Player;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.LiveEvents;
using Corvane.Screens.Rewards;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Events;

/// <summary>Lets the player pay to take part in an event.</summary>
public sealed class EventEntryDialog : GuiPageContent<EventEntryDialogParameters>
{
    private readonly ResourceView m_resourceView = null!;
    private EventInstance m_eventInstance = null!;
    private ResourceAmount? m_entryCost;

    public Bindable<string> EventName { get; } = new("");

    public Bindable<string> Description { get; } = new("");

    public Bindable<Sprite?> EventIcon { get; } = new();

    /// <summary>The server has not answered yet.</summary>
    public Bindable<bool> IsAsking { get; } = new();

    public static void Open(EventInstance one) => DialogSystem.Instance.ShowPage(DialogPageIdentifier.event_entry, new EventEntryDialogParameters(one));

    public void Action_PayToEnroll()
    {
        if (IsAsking)
        {
            return;
        }
        StoreManager.AttemptTransaction(m_entryCost, () =>
        {
            IsAsking.Value = true;
            GuiPage page = ParentPage;
            m_eventInstance.EnrolInEvent(m_entryCost, hasWorked =>
            {
                IsAsking.Value = false;
                if (!hasWorked)
                {
                    FeedbackMessageDispatcher.GenerateFailureFeedbackMessage();
                }
                page.OrNull()?.Close();
            });
        });
    }

    protected override void OnShow(EventEntryDialogParameters parameters)
    {
        m_eventInstance = parameters.EventInstance;
        (EventName.Value, Description.Value) = (StringTable.GetString(m_eventInstance.Definition.NameID), StringTable.GetString(m_eventInstance.Definition.DescriptionID));
        (EventIcon.Value, IsAsking.Value) = (m_eventInstance.Definition.HeaderImage, false);
        m_entryCost = m_eventInstance.EnrolmentCost;
        m_resourceView.SetUp(m_entryCost);
    }
}
