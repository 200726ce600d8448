using System.Globalization;

namespace Corvane.Screens.Events;

/// <summary>Something of which an event may have several: they stand in the order of their names.</summary>
/// <typeparam name="T">The kind that is compared with its own like.</typeparam>
public abstract class NamedEventItem<T> : EventItem, IComparable<T>
    where T : EventItem
{
    public int CompareTo(T? other) =>
        other == null ? -1 : string.Compare(Name.ToLower(CultureInfo.CurrentCulture), other.Name.ToLower(CultureInfo.CurrentCulture), StringComparison.CurrentCulture);
}
