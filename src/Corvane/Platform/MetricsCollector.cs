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

    /// <summary>The connection to a race broke, and came back.</summary>
    public static void RaceDisconnectEvent(string raceId) => Collected?.Invoke("RaceDisconnect", [raceId]);

    public static void RaceReconnectEvent(string raceId) => Collected?.Invoke("RaceReconnect", [raceId]);

    /// <summary>The player got more of a resource.</summary>
    public static void PlayerStateCurrencyGain(Tarvo.Enums.Resources resource, int gain) =>
        Collected?.Invoke("PlayerStateCurrencyGain", [resource.GetString(), gain.ToString(System.Globalization.CultureInfo.InvariantCulture)]);
}
