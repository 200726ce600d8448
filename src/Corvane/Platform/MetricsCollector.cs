using Tarvo.Enums;

namespace Corvane.Platform;

/// <summary>The game's one door to analytics: an operation for each kind of event. Without a service behind it nothing is collected.</summary>
public static class MetricsCollector
{
    /// <summary>Hears every event: its name and its values.</summary>
    public static event Action<string, IReadOnlyList<string>>? Collected;

    public static void SessionStartEvent() => Collected?.Invoke("SessionStart", []);

    /// <param name="sessionLength">In seconds; -1 when nobody knows.</param>
    public static void SessionEndEvent(int sessionLength) => Collected?.Invoke("SessionEnd", [sessionLength.ToString(System.Globalization.CultureInfo.InvariantCulture)]);

    public static void SettingsUpdatedEvent(string setting, string oldValue, string newValue) => Collected?.Invoke("SettingsUpdated", [setting, oldValue, newValue]);

    /// <summary>A new player has come to the end of a stage of the tutorial.</summary>
    public static void FTUEEvent(string phase, string stage) => Collected?.Invoke("FTUE", [phase, stage]);

    /// <summary>A race was loaded and begins.</summary>
    public static void RaceStartEvent(IReadOnlyList<string> race) => Collected?.Invoke("RaceStart", race);

    /// <summary>The player has left a race.</summary>
    public static void RaceCompleteEvent(IReadOnlyList<string> race) => Collected?.Invoke("RaceComplete", race);

    /// <summary>The connection to a race broke, and came back.</summary>
    public static void RaceDisconnectEvent(string raceId) => Collected?.Invoke("RaceDisconnect", [raceId]);

    public static void RaceReconnectEvent(string raceId) => Collected?.Invoke("RaceReconnect", [raceId]);

    /// <summary>The player has gained or spent something.</summary>
    /// <param name="category">What kind of thing it is.</param>
    /// <param name="type">A closer kind.</param>
    /// <param name="name">Which one.</param>
    /// <param name="quantity">How much of it.</param>
    /// <param name="isSpend">Whether it is gone.</param>
    /// <param name="referenceId">The change of the player's state that it belongs to.</param>
    public static void ResourceChangeEvent(string category, string type, string name, int quantity, bool isSpend, string referenceId) =>
        Collected?.Invoke("ResourceChange", [category, type, name, quantity.ToString(System.Globalization.CultureInfo.InvariantCulture), isSpend ? "true" : "false", referenceId]);

    public static void ResourceSpend(Tarvo.Enums.Resources resource, int quantity, string referenceId) =>
        ResourceChangeEvent("currency", resource.GetString(), resource.GetString(), Math.Abs(quantity), isSpend: true, referenceId);

    public static void CharacterRankUpgrade(Characters character, int newRank, string referenceId) =>
        ResourceChangeEvent("character_rank", character.GetString(), character.GetString(), newRank, isSpend: false, referenceId);

    /// <summary>The player has dressed something differently.</summary>
    /// <param name="category">What kind of thing it is.</param>
    /// <param name="type">The place that was changed.</param>
    /// <param name="nameBefore">What was there.</param>
    /// <param name="nameAfter">What is there now.</param>
    public static void CustomisationAppliedEvent(string category, string type, string nameBefore, string nameAfter) =>
        Collected?.Invoke("CustomisationApplied", [category, type, nameBefore, nameAfter]);

    /// <summary>The player has bought cards of a power-up.</summary>
    /// <param name="tokensChange">The coins that are gone with it, as a negative number.</param>
    /// <param name="tokensTotal">The coins that are left.</param>
    /// <param name="type">Which power-up.</param>
    /// <param name="quantity">How many cards.</param>
    /// <param name="rarity">How rare it is.</param>
    public static void PurchaseGlimletsEvent(int tokensChange, int tokensTotal, string type, int quantity, string rarity) =>
        Collected?.Invoke("PurchaseGlimlets", [Number(tokensChange), Number(tokensTotal), type, Number(quantity), rarity]);

    /// <summary>The player has added something to what all players reach together in an event.</summary>
    public static void CommunityChallengeContributionUpdatedEvent(string eventId, int added) =>
        Collected?.Invoke("CommunityChallengeContributionUpdated", [eventId, added.ToString(System.Globalization.CultureInfo.InvariantCulture)]);

    /// <summary>The player has reached a step of such an event, the first of which is 1.</summary>
    public static void CommunityChallengeMilestoneCompletedEvent(string eventId, int milestone) =>
        Collected?.Invoke("CommunityChallengeMilestoneCompleted", [eventId, milestone.ToString(System.Globalization.CultureInfo.InvariantCulture)]);

    /// <summary>The player got more of a resource.</summary>
    public static void PlayerStateCurrencyGain(Tarvo.Enums.Resources resource, int gain) =>
        Collected?.Invoke("PlayerStateCurrencyGain", [resource.GetString(), gain.ToString(System.Globalization.CultureInfo.InvariantCulture)]);

    private static string Number(int value) => value.ToString(System.Globalization.CultureInfo.InvariantCulture);
}
