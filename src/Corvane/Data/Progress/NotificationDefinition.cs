using Tarvo.Enums;

namespace Corvane.Data.Progress;

/// <summary>News that reaches the player outside the game.</summary>
public sealed class NotificationDefinition(ClientDataApi.NotificationDefinition record) : DataDefinition<Notification, NotificationDefinition>
{
    public Notification Notification => record.Notification;

    public NotificationCategory Category => record.Category;

    public Strings NameStringID => record.Label?.Name ?? 0;

    /// <summary>Other texts of which one is picked by chance; null for none.</summary>
    public IReadOnlyList<Strings>? NameStringIDs => record.Labels;

    public bool Enabled => record.Enabled;

    /// <summary>This device sends it to itself.</summary>
    public bool Local => record.Local;
}
