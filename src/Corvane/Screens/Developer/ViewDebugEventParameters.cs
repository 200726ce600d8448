using Corvane.Meta.LiveEvents;

namespace Corvane.Screens.Developer;

/// <summary>The event that a developer looks at.</summary>
public sealed class ViewDebugEventParameters(EventInstance instance) : ViewParameters
{
    public EventInstance Instance => instance;
}
