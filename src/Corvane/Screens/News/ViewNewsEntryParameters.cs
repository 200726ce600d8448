using Corvane.Meta.Platform;

namespace Corvane.Screens.News;

/// <param name="entry">What has happened.</param>
/// <param name="isUnread">The player has not heard of it before.</param>
public sealed class ViewNewsEntryParameters(NewsEntry entry, bool isUnread) : ViewParameters
{
    public NewsEntry Entry => entry;

    public bool IsUnread => isUnread;
}
