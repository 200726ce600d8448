using Corvane.Meta.Platform;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.News;

/// <summary>Lets the player choose what the desktop may tell while the game is away. The server hears of it when the page closes.</summary>
public sealed class NotificationSettingsDialog : GuiPageContent
{
    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        base.OnHide(parameters, reason);
        if (reason != UISystemClosureReason.AppRestartClose)
        {
            NotificationManager.Instance.OrNull()?.CommitNotificationSettings();
        }
    }
}
