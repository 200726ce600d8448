using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Data.Store;
using Corvane.Meta.Economy;
using Corvane.Platform.Metrics;
using StateServerApi;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Meta.Roster;

/// <summary>Better drivers: higher ranks and better cards.</summary>
public sealed partial class CharactersManager
{
    private static readonly GachaCardType[] s_cards = [GachaCardType.CharacterSpeed, GachaCardType.CharacterPower, GachaCardType.CharacterTechnique];

    /// <summary>The drivers whose next rank is asked for, and who waits for the answer.</summary>
    private readonly Dictionary<Characters, Action<ContentReceived?>?> m_ranksAskedFor = [];
    private int m_upgradesInProgress;

    public static FastAction? OnCharacterUpgradeComplete { get; set; }

    public static FastAction? OnCharacterRankUpComplete { get; set; }

    /// <summary>The server has not answered yet.</summary>
    public bool CharacterUpgradeInProgress => m_upgradesInProgress > 0;

    /// <summary>Brings one of a driver's cards to its next level. The callback tells whether that worked.</summary>
    public void UpgradeCharacterCard(Characters character, ResourceAmount cost, GachaCardType cardType, Action<bool>? callback = null) => Upgrade(
        Endpoints.CardsUpgradeCard,
        new UpgradeCardRequest { Target = (int)character, GachaCardType = cardType },
        UpdateTypes.UpgradeCard,
        new ResourceCost(cost),
        update =>
        {
            callback?.Invoke(update is not null);
            if (update is not null)
            {
                OnCharacterUpgradeComplete.Invoke();
            }
        });

    /// <summary>Brings a driver to its next rank, once however many ask before the answer. The callback gets what the player earned with it, or null when that failed.</summary>
    public void UpgradeCharacterRank(Characters character, Action<ContentReceived?>? callback = null)
    {
        if (!m_ranksAskedFor.TryAdd(character, callback))
        {
            m_ranksAskedFor[character] += callback;
            return;
        }
        Upgrade(Endpoints.CharacterRankUp, new RankUpCharacterRequest { Character = character }, UpdateTypes.CharacterRankUp, null, update =>
        {
            ContentReceived? content = update is null ? null : new ContentReceived(update);
            m_ranksAskedFor.Remove(character, out Action<ContentReceived?>? waiting);
            waiting?.Invoke(content);
            if (content is not null)
            {
                SpendingReport.TellContent(update!, content);
                MetricsCollector.CharacterRankUpgrade(character, GetCharacterState(character).Rank.Level, update!.UpdateId ?? "");
                OnCharacterRankUpComplete.Invoke();
            }
        });
    }

    /// <summary>Whether the player holds the cards for the next level, and if need be its price.</summary>
    public static bool CanUpgradeTuneupCard(bool ensurePlayerCanAfford, CharacterState character, GachaCardType cardType) => !character.IsLocked
        && character.IsUpgradable(cardType)
        && (!ensurePlayerCanAfford || CanAfford(character.GetRarityCardLevelDefinition(cardType)?.UpgradeStoreBundleId ?? 0));

    /// <summary>The first driver with a card that can be improved, or null.</summary>
    public CharacterState? FindUpgradableCharacter(bool ensurePlayerCanAfford) =>
        ClientVisibleCharacterIDs.Select(GetCharacterState).FirstOrDefault(driver => s_cards.Any(card => CanUpgradeTuneupCard(ensurePlayerCanAfford, driver, card)));

    /// <summary>The first driver with the experience for its next rank, or null.</summary>
    public CharacterState? FindRankableCharacter() => ClientVisibleCharacterIDs.Select(GetCharacterState).FirstOrDefault(driver => driver.IsRankable);

    public bool AnyCharacterRankedUp() => ClientVisibleCharacterIDs.Any(driver => GetCharacterState(driver).Rank.Level > 1);

    /// <summary>Whether the next rank of any driver costs what is hard to come by.</summary>
    public bool HardCurrencyRankUpAvailable() => ClientVisibleCharacterIDs.Select(GetCharacterState).Any(driver =>
        StoreBundleDefinition.Get(driver.GetCharacterRankDefinition(driver.Rank.Level + 1)?.RankBundle ?? 0) is { } price && price.GetCost(out Resource resource) > 0 && resource == Resource.HardCurrencyA);

    /// <summary>What a rank costs besides the experience, often nothing; null when the data does not tell.</summary>
    public static ResourceAmount? GetRankUpCost(CharacterRankDefinition rank) =>
        StoreBundleDefinition.Get(rank.RankBundle) is { } bundle ? StoreManager.GetResourceAmountCost(bundle) : null;

    /// <summary>The drivers that wait for their next rank.</summary>
    public static int CountUpgradeableCharacters() => CharacterDefinition.GetAll().Count(driver => GetCharacterState(driver.CharacterID).IsRankable);

    /// <summary>The most that a kind of card can show for any driver on offer.</summary>
    public int GetGlobalMaxForTuneUpStat(GachaCardType cardType) =>
        ClientVisibleCharacterIDs.Max(driver => CharacterDefinition.Get(driver)?.GetMaximumTuneUpStat(cardType)) ?? 0;

    private static bool CanAfford(StoreBundles price) => StoreBundleDefinition.Get(price) is { } bundle && ResourceManager.CanAfford(StoreManager.GetResourceAmountCost(bundle));

    private void Upgrade(Endpoints endpoint, Protocol.EncodableMessage request, UpdateTypes type, ResourceCost? cost, Action<PlayerStateUpdate?> answered)
    {
        m_upgradesInProgress++;
        PlayerRequest.Post(endpoint, request, type, update =>
        {
            m_upgradesInProgress--;
            answered(update);
            QXEventDispatch.GenerateEvent(EventNames.OnCharacterUpgraded, update is not null);
        }, cost);
    }
}
