using Corvane.Localisation;
using Corvane.Meta.Platform;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>The head of a list of things for one place: its name, and whether there is something new in it.</summary>
public sealed class ViewSlotList : ViewBase<ViewSlotListParameters>
{
    /// <summary>The player wants to see the list.</summary>
    public FastAction? OnSelected { get; set; }

    public Bindable<string> Title { get; } = new("");

    public Bindable<bool> UIHighlighted { get; } = new();

    public Bindable<bool> UnreadNotifications { get; } = new();

    public void SetSelected(bool selected) => UIHighlighted.Value = selected;

    public void Action_Select() => OnSelected.Invoke();

    protected override void OnSetup(ViewSlotListParameters parameters)
    {
        Title.Value = StringTable.GetString(parameters.TitleStringID);
        ClientNotificationManager.OnNotificationsChanged += CountNews;
        AtShutdown(() => ClientNotificationManager.OnNotificationsChanged -= CountNews);
        CountNews();
    }

    private void CountNews()
    {
        var parameters = (ViewSlotListParameters)ViewParameters!;
        UnreadNotifications.Value = parameters.NotificationCategory != 0 && ProcessManager.GetSystemSafe<ClientNotificationManager>() is { } news
            && news.GetNotificationCategoryPayload(parameters.NotificationCategory).Any(parameters.NotificationFilter ?? (_ => true));
    }
}
