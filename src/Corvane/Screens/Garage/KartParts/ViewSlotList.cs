using Corvane.Localisation;
using Corvane.Meta.Platform;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Garage;

/// <summary>A list of things for one place: its name, its slots, and whether there is something new in it.</summary>
public sealed class ViewSlotList : ViewBase<ViewSlotListParameters>
{
    private readonly SlotsListAdapter m_osa = null!;

    /// <summary>How much of an entry, in entries, may lie out of the window while it still counts as seen.</summary>
    private readonly float m_signedVisibilityThreshold = 0.5f;

    public SlotsListAdapter Slots => m_osa;

    /// <summary>The player wants to see the list.</summary>
    public FastAction? OnSelected { get; set; }

    public Bindable<string> Title { get; } = new("");

    public Bindable<bool> UIHighlighted { get; } = new();

    public Bindable<bool> UnreadNotifications { get; } = new();

    /// <summary>Something new lies before the window, or behind it.</summary>
    public Bindable<bool> UnreadAbove { get; } = new();

    public Bindable<bool> UnreadBelow { get; } = new();

    public void SetSelected(bool selected) => UIHighlighted.Value = selected;

    public void Action_Select() => OnSelected.Invoke();

    protected override void OnSetup(ViewSlotListParameters parameters)
    {
        Title.Value = StringTable.GetString(parameters.TitleStringID);
        ClientNotificationManager.OnNotificationsChanged += CountNews;
        m_osa.ScrollRect.ValueChanged.AddListener(FindNews);
        AtShutdown(() =>
        {
            ClientNotificationManager.OnNotificationsChanged -= CountNews;
            m_osa.ScrollRect.ValueChanged.RemoveListener(FindNews);
        });
        CountNews();
    }

    private void CountNews()
    {
        UnreadNotifications.Value = News().Any();
        FindNews(default);
    }

    private IEnumerable<int> News()
    {
        var parameters = (ViewSlotListParameters)ViewParameters!;
        return parameters.NotificationCategory != 0 && ProcessManager.GetSystemSafe<ClientNotificationManager>() is { } news
            ? news.GetNotificationCategoryPayload(parameters.NotificationCategory).Where(parameters.NotificationFilter ?? (_ => true)) : [];
    }

    private void FindNews(Vector2 position)
    {
        if (m_osa is { IsSetUp: true } list)
        {
            float[] places = [.. News().Select(list.GetItemIndex).Where(index => index >= 0).Select(list.GetSignedVisibility)];
            UnreadAbove.Value = Array.Exists(places, place => place < -m_signedVisibilityThreshold);
            UnreadBelow.Value = Array.Exists(places, place => place > m_signedVisibilityThreshold);
        }
    }
}
