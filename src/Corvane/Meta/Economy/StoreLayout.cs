using Corvane.Backend.Player;
using Corvane.Data.Store;

namespace Corvane.Meta.Economy;

/// <summary>A section of the store that is open now.</summary>
/// <param name="LayoutDefinition">What it offers.</param>
/// <param name="EventEnrolment">The player's part in the live event that has opened it; null when it is always open.</param>
/// <param name="AssetBundle">The content that the event brings along for it; null for none.</param>
public sealed record StoreLayout(StoreLayoutDefinition LayoutDefinition, PlayerEventState? EventEnrolment, string? AssetBundle);
