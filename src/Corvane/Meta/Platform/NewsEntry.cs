using Tarvo.Enums;

namespace Corvane.Meta.Platform;

/// <summary>Something that has happened to the player. Things of one kind that came one after the other are told together.</summary>
/// <param name="Category">What kind of thing it is.</param>
/// <param name="Payloads">The things themselves, as their category counts; the newest is the last.</param>
/// <param name="IsRead">The player has read of it.</param>
public sealed record NewsEntry(ClientNotificationCategory Category, IReadOnlyList<int> Payloads, bool IsRead);
