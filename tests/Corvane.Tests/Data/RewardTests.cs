using ClientDataApi;
using Corvane.Data.Chests;
using Corvane.Data.LiveEvents;
using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Meta.Economy;
using Corvane.Meta.Progress;
using Tarvo.Enums;
using ChestTypeRecord = ClientDataApi.ChestTypeDefinition;
using Resources = Tarvo.Enums.Resources;

namespace Corvane.Tests;

public class RewardTests
{
    [Fact]
    public void A_chest_names_what_is_certain_and_counts_the_rest_by_rarity()
    {
        LoadCards();
        var chest = new Data.Chests.ChestTypeDefinition(new ChestTypeRecord
        {
            RarityMinimums =
            [
                new() { GachaDrawType = GachaDrawType.Character, Rarity = Rarities.Rare, Minimum = 5 },
                new() { GachaDrawType = GachaDrawType.Glimlet, Rarity = Rarities.Common, Minimum = 1 },
                new() { GachaDrawType = GachaDrawType.CarPart, Rarity = Rarities.Mythical, Minimum = 1 },
            ],
            ChestSubTypeData =
            [
                new() { GachaDrawType = GachaDrawType.SoftCurrencyA, TotalCardsMinimum = 100, TotalCardsMaximum = 200 },
                new()
                {
                    GachaDrawType = GachaDrawType.Character,
                    DrawsData = [new() { Rarity = Rarities.Rare, CardsMinimum = 2, SpecificCards = [(GachaCard)1, (GachaCard)2, 0, (GachaCard)3, (GachaCard)4] }],
                },
            ],
        }, new());

        Assert.Equal((6, Rarities.Rare, 1, 3), (chest.TotalCards, chest.MaxRarityGuaranteed, chest.MinimumGoldCarParts, chest.MinimumNonSpecificRareCharacterCards));
        Assert.Equal(
            [
                (GachaDrawType.SoftCurrencyA, 100, 0, 0), (GachaDrawType.Character, 6, Characters.Zephro, 0), (GachaDrawType.Character, 2, Characters.Drelk, 0),
                (GachaDrawType.Character, 3, 0, Rarities.Rare), (GachaDrawType.Glimlet, 1, 0, Rarities.Common), (GachaDrawType.CarPart, 1, (Characters)0, Rarities.Mythical),
            ],
            chest.GetAllRewardViewParameters(simplified: false).Select(reward => (reward.DrawType, reward.RewardAmountMin, reward.TargetCharacter, reward.Rarity)));
        Assert.Equal([200, 6, 2, 3, 1, 1], chest.GetAllRewardViewParameters(simplified: false).Select(reward => reward.RewardAmountMax));
    }

    [Fact]
    public void A_bundle_costs_and_gives_what_its_tier_says_and_makes_whole_drivers_of_their_cards()
    {
        var bundle = new Data.Store.StoreBundleDefinition(new()
        {
            StoreBundleType = StoreBundleType.Item,
            CostAndContents =
            [
                new()
                {
                    Costs = [new() { Type = Resources.HardCurrencyA, Amount = 10 }],
                    Contents =
                    [
                        Content(StoreBundleCategory.Resource, (int)Resources.SoftCurrencyA, 500),
                        Content(StoreBundleCategory.RandomCarPartSet, 0, 2),
                        Content(StoreBundleCategory.CharacterSpeed, (int)Characters.Zephro, 1),
                        Content(StoreBundleCategory.CharacterPower, (int)Characters.Zephro, 2),
                        Content(StoreBundleCategory.CharacterTechnique, (int)Characters.Zephro, 3),
                    ],
                },
                new() { Tier = Tiers.Tier3, Costs = [new() { Type = Resources.HardCurrencyA, Amount = 12 }] },
            ],
        });

        Assert.Equal((10, 12, 10), (bundle.GetCost(out _), bundle.GetCostForTier(Tiers.Tier3, out _), bundle.GetCostForTier(Tiers.Tier5, out _)));
        Assert.Equal((-10, 500), (bundle.ResourceChanges.Changes[Resources.HardCurrencyA], bundle.ResourceChanges.Changes[Resources.SoftCurrencyA]));
        Assert.Equal([new CharacterChange(Characters.Zephro, 6, MadeOfSubParts: true)], bundle.ResourceChanges.Characters);
        Assert.Empty(bundle.ResourceChanges.CharacterCards);
        Assert.Equal([(StoreBundleCategory.Resource, 500), (StoreBundleCategory.Character, 6), (StoreBundleCategory.RandomCarPart, 6)],
            bundle.GetAllRewardViewParameters(simplified: true).Select(reward => (reward.BundleCategory, reward.RewardAmountMin)));
    }

    [Fact]
    public void Offers_for_real_money_hear_of_each_others_purchases()
    {
        Data.Store.StoreBundleDefinition.PopulateDictionary<ClientDataApi.StoreBundleDefinition>(
            [.. new[] { "hat", "hat", "coat" }.Select((product, i) => new ClientDataApi.StoreBundleDefinition { StoreBundle = (StoreBundles)(i + 1), Enabled = true, StoreBundleType = StoreBundleType.IAP, ProductId = product })],
            record => new Data.Store.StoreBundleDefinition(record), one => one.StoreBundleID);
        List<string> heard = [];
        foreach (Data.Store.StoreBundleDefinition offer in Data.Store.StoreBundleDefinition.GetAll())
        {
            offer.OnStoreResponse += () => heard.Add($"{(int)offer.StoreBundleID} priced");
            offer.OnPurchaseInProgress += () => heard.Add($"{(int)offer.StoreBundleID} wanted");
            offer.OnOtherPurchaseInProgress += () => heard.Add($"{(int)offer.StoreBundleID} waits");
            offer.OnAnyPurchaseComplete += () => heard.Add($"{(int)offer.StoreBundleID} free");
        }
        StoreManager.OnStoreProductFetched("hat");
        StoreManager.PurchaseIAPBundle(Data.Store.StoreBundleDefinition.Get((StoreBundles)2)!);
        Assert.Equal(["1 priced", "2 priced", "1 wanted", "2 wanted", "3 waits", "1 free", "2 free", "3 free"], heard);
        Assert.Equal("", StoreManager.GetResourceAmountCost(Data.Store.StoreBundleDefinition.Get((StoreBundles)1)!).AmountString);
    }

    [Theory]
    [InlineData(false, 120, 0)]
    [InlineData(false, 60, 1)]
    [InlineData(false, 5, 2)]
    [InlineData(true, 120, 1)]
    [InlineData(true, 200, 0)]
    public void A_score_is_rated_by_points_or_by_its_share_of_what_is_wanted(bool isPercent, int score, int expected)
    {
        var race = new Data.LiveEvents.EventDefinition(new() { EventScoreRating = new() { Target = 200, UsePercentageThresholds = isPercent, Thresholds = [100, 50, 10] } });
        Assert.Equal(expected, new Meta.LiveEvents.EventInstance("race", race).GetEventScoreRanking(score));
    }

    [Theory]
    [InlineData("3", true)]
    [InlineData("2.13.2", true)]
    [InlineData("2.13.1.0", false)]
    [InlineData("2.13", false)]
    [InlineData(null, false)]
    public void An_event_can_ask_for_a_version_of_the_game(string? needed, bool isRestricted)
    {
        var future = new Data.LiveEvents.EventDefinition(new() { EventCondition = new() { EnrolmentRequirementType = EventEnrolmentRequirementTypes.ClientVersion, EnrolmentRequirementClientVersion = needed } });
        Assert.Equal(isRestricted, new Meta.LiveEvents.EventInstance("future", future).IsRestricted);
    }

    [Fact]
    public void An_event_does_to_each_group_of_players_what_is_meant_for_it()
    {
        var race = new Data.LiveEvents.EventDefinition(new()
        {
            Segments = [Segment(1), Segment(2)],
            EventEffects = [new() { StoreLayout = "all" }, new() { StoreLayout = "first", Segment = Segment(1) }],
        });

        Assert.Equal((2, 1, 1), (race.GetEffectsForSegment(Segment(1)).Count, race.GetEffectsForSegment(Segment(2)).Count, race.GetEffectsForSegment(Segment(3)).Count));
        Assert.Equal(new EventEligiblity(Segment(1), IsSegmented: true, IsEligible: true), race.GetEventEligibility([Segment(2), Segment(1)]));
        Assert.False(race.GetEventEligibility(null).IsEligible);
    }

    [Theory]
    [InlineData(25, 10, new[] { 0.5f }, true)]                              // from a quarter to three quarters of the second stage
    [InlineData(25, 10, new[] { 0.8f }, false)]
    [InlineData(25, 10, new float[0], true)]
    [InlineData(40, 5, new float[0], false)]                                // beyond the last stage
    public void Progress_is_announced_when_it_passes_a_mark(int progress, int delta, float[] marks, bool expected)
    {
        using var host = new GameHost();
        var reward = (ProgressionReward)1;
        Data.Rewards.ProgressionRewardDefinition.PopulateDictionary<ClientDataApi.ProgressionRewardDefinition>(
            [new() { ProgressionReward = reward, Requirements = [10, 30] }], record => new Data.Rewards.ProgressionRewardDefinition(record), one => one.ProgressionReward);
        new SceneObject("player").AddComponent<Backend.Player.PlayerStateManager>().RefreshFromAccountState(new() { ProgressionRewards = [new() { Type = reward, Progress = progress }] });
        var manager = new ProgressionRewardManager();
        Assert.False(manager.ShouldDisplayToast(reward, marks));
        manager.UpdateDelta(reward, delta);
        Assert.Equal(expected, manager.ShouldDisplayToast(reward, marks));
    }

    private static Segments Segment(int number) => (Segments)number;

    private static StoreBundleContent Content(StoreBundleCategory category, int item, int quantity) => new() { Category = category, Item = item, Quantity = quantity };

    /// <summary>All three cards of one driver, and one of another.</summary>
    private static void LoadCards() => Data.Cards.GatchaCardDefinition.PopulateDictionary<GachaCardDefinition>(
        [
            new() { GachaCard = (GachaCard)1, GachaCardType = GachaCardType.CharacterSpeed, Target = (int)Characters.Zephro },
            new() { GachaCard = (GachaCard)2, GachaCardType = GachaCardType.CharacterPower, Target = (int)Characters.Zephro },
            new() { GachaCard = (GachaCard)3, GachaCardType = GachaCardType.CharacterTechnique, Target = (int)Characters.Zephro },
            new() { GachaCard = (GachaCard)4, GachaCardType = GachaCardType.CharacterTechnique, Target = (int)Characters.Drelk },
        ],
        record => new Data.Cards.GatchaCardDefinition(record), card => card.GatchaCard);
}
