using Corvane.Ui.Kit;

namespace Corvane.Screens.Garage;

/// <summary>The tab of a page on which teams of friends are shown.</summary>
public sealed class FriendsTab : TabPage;
