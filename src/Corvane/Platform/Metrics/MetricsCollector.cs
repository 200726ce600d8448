using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Platform.Metrics;

/// <summary>The game's one door to analytics. Without a service behind it nothing is collected.</summary>
public static class MetricsCollector
{
    public const string CarPartsCategory = "car_parts";
    public const string ProfileItemsCategory = "profile_items";

    private const string CurrencyCategory = "currency";
    private const string CharacterRankCategory = "character_rank";

    /// <summary>Refers to whatever the server has told.</summary>
    private const string PlayerStateReferenceId = "playerstate_update";

    /// <summary>Hears every event.</summary>
    public static event Action<MetricsEvent>? Collected;

    public static void Collect(MetricsEvent happened) => Collected?.Invoke(happened);

    public static void ResourceSpend(Resource resource, int quantity, string referenceId) =>
        Collect(new MetricsEvent.ResourceChange(resource.GetString(), Math.Abs(quantity), resource.GetString(), CurrencyCategory, IsSpend: true, referenceId));

    /// <summary>The player got more of a resource.</summary>
    public static void PlayerStateCurrencyGain(Resource resource, int gain) =>
        Collect(new MetricsEvent.ResourceChange(resource.GetString(), gain, resource.GetString(), CurrencyCategory, IsSpend: false, PlayerStateReferenceId));

    public static void CharacterRankUpgrade(Characters character, int newRank, string referenceId) =>
        Collect(new MetricsEvent.ResourceChange(character.GetString(), newRank, character.GetString(), CharacterRankCategory, IsSpend: false, referenceId));

    /// <summary>The player has dressed something differently.</summary>
    /// <param name="category">What kind of thing it is.</param>
    /// <param name="place">What was changed on it.</param>
    /// <param name="before">What was there.</param>
    /// <param name="after">What is there now.</param>
    public static void CustomisationApplied(string category, string place, string before, string after) =>
        Collect(new MetricsEvent.CustomisationApplied(place, before, category, place, after, category));
}
