using Corvane.Meta.LiveEvents;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Events;

/// <summary>The event whose rewards are listed.</summary>
public sealed class ViewEventRewardsInfoParameters(EventInstance eventInstance) : ViewParameters
{
    public EventInstance EventInstance => eventInstance;
}
