using Corvane.Meta.LiveEvents;

namespace Corvane.Screens.Events;

/// <summary>The event that all players work on together; null for none.</summary>
public sealed class ViewCommunityEventInstanceParameters(CommunityEventInstance? instance) : ViewParameters
{
    public CommunityEventInstance? EventInstance => instance;
}
