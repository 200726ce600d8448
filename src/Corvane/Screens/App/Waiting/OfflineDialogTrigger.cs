using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>What a button does that is there while the game runs offline: it says so, and leads back to the servers where there are any.</summary>
public sealed class OfflineDialogTrigger : Component
{
    public void Action_ShowOfflineDialog() => DialogSystem.Instance.ShowPage(DialogPageIdentifier.offline_mode);
}
