using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Knows the hub that is shown, and which of its pages was in the middle last.</summary>
public sealed class HubPageManager : ComponentSingleton<HubPageManager>
{
    public HubPage? ActiveHubPage { get; internal set; }

    public SubPageIdentifier PageToLoadOnEnable { get; set; }

    public bool IsSubPageVisible(SubPageIdentifier subPage) => ActiveHubPage.OrNull()?.IsSubPageVisible(subPage) == true;
}
