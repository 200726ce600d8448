using Corvane.Data.Cards;
using Corvane.Data.Chests;
using Corvane.Data.Courses;
using Corvane.Data.Drivers;
using Corvane.Data.LiveEvents;
using Corvane.Data.PowerUps;
using Corvane.Data.Profile;
using Corvane.Data.Progress;
using Corvane.Data.Racing;
using Corvane.Data.Rewards;
using Corvane.Data.Store;
using GameDefinitions = ClientDataApi.GameDefinitions;
using SteeringInputSettingsData = ClientDataApi.SteeringInputSettingsData;

namespace Corvane.Data;

/// <summary>Fills the tables of definitions from the game's data.</summary>
public static class GameDefinitionsLoader
{
    /// <summary>The tuning of races.</summary>
    public static RaceDataDefinition RaceSettings { get; private set; } = new(new ClientDataApi.RaceData(), []);

    /// <summary>Replaces all tables. Power-ups read their base values while they are made, and free gifts their rewards, so those come first.</summary>
    public static void Load(GameDefinitions definitions)
    {
        RaceSettings = new RaceDataDefinition(definitions.RaceData ?? throw new InvalidDataException("The definitions hold no race data"),
            [.. definitions.SteeringInputData?.OfType<SteeringInputSettingsData>() ?? []]);
        LoadPowerups(definitions);
        LoadCards(definitions);
        LoadDrivers(definitions);
        LoadRaces(definitions);
        LoadRewards(definitions);
        LoadProgress(definitions);
        LoadProfiles(definitions);
    }

    private static void LoadPowerups(GameDefinitions definitions)
    {
        GlimletBaseValueDefinition.PopulateDictionary(definitions.GlimletBaseValues, record => new GlimletBaseValueDefinition(record), definition => definition.GlimletBaseValueType);
        GlimletDefinition.PopulateDictionary(definitions.Glimlets, record => new GlimletDefinition(record), definition => definition.GlimletID);
        GlimletSlotDefinition.PopulateDictionary(definitions.GlimletSlot, record => new GlimletSlotDefinition(record), definition => definition.SlotID);
        GlimletSlotRarityLookup.PopulateDictionary(definitions.GlimletSlotRarity, record => new GlimletSlotRarityLookup(record), definition => definition.SlotID);
        GlimletAndSlotRarityDataLookup.PopulateDictionary(definitions.GlimletAndSlotRarityData, record => new GlimletAndSlotRarityDataLookup(record), definition => definition.RarityID);
        GlimletLoadoutDefinition.PopulateDictionary(definitions.GlimletLoadout, record => new GlimletLoadoutDefinition(record), definition => definition.LoadoutID);
    }

    private static void LoadCards(GameDefinitions definitions)
    {
        RarityDefinition.PopulateDictionary(definitions.Rarities, record => new RarityDefinition(record), definition => definition.RarityID);
        GatchaCardFlagMappingDefinition.PopulateDictionary(definitions.GachaCardFlagMappings, record => new GatchaCardFlagMappingDefinition(record), definition => definition.Flag);
        GatchaCardTypeDefinition.PopulateDictionary(definitions.GachaCardType, record => new GatchaCardTypeDefinition(record), definition => definition.GatchaCardType);
        GatchaCardDefinition.PopulateDictionary(definitions.GachaCards, record => new GatchaCardDefinition(record), definition => definition.GatchaCard);
        TuneUpCardDefinition.PopulateDictionary(definitions.TuneUpCards, record => new TuneUpCardDefinition(record), definition => definition.TuneUpCardID);
        CardRewardVisualDefinition.PopulateDictionary(definitions.CardRewardVisuals, record => new CardRewardVisualDefinition(record), definition => definition.VisualType);
    }

    private static void LoadDrivers(GameDefinitions definitions)
    {
        CharacterProfileDefinition.PopulateDictionary(definitions.CharacterProfiles, record => new CharacterProfileDefinition(record), definition => definition.ProfileID);
        SynergyTeamDefinition.PopulateDictionary(definitions.SynergyTeam, record => new SynergyTeamDefinition(record), definition => definition.SynergyTeam);
        // a newer server may tell of drivers of whom this game has no model
        CharacterDefinition.PopulateDictionary(
            definitions.CharacterCards?.Where(driver => Engine.Resources.Find<Model>(driver?.Tag ?? "") is not null), record => new CharacterDefinition(record), definition => definition.CharacterID);
        CharacterSlotDefinition.PopulateDictionary(definitions.CharacterSlot, record => new CharacterSlotDefinition(record), definition => definition.SlotID);
        CharacterLoadoutDefinition.PopulateDictionary(definitions.CharacterLoadout, record => new CharacterLoadoutDefinition(record), definition => definition.LoadoutID);
        AIBehaviourIconDefinition.PopulateDictionary(definitions.AiBehaviourIcons, record => new AIBehaviourIconDefinition(record), definition => definition.IconType);
        CarPartDefinition.PopulateDictionary(definitions.CarParts, record => new CarPartDefinition(record), definition => definition.CarPart);
        CarPartCategoryDefinition.PopulateDictionary(definitions.CarPartCategories, record => new CarPartCategoryDefinition(record), definition => definition.CarPartCategory);
    }

    private static void LoadRaces(GameDefinitions definitions)
    {
        TeamDefinition.PopulateDictionary(definitions.Teams, record => new TeamDefinition(record), definition => definition.TeamID);
        TierDefinition.PopulateDictionary(definitions.Tiers, record => new TierDefinition(record), definition => definition.Tier);
        TrackDefinition.PopulateDictionary(definitions.Tracks, record => new TrackDefinition(record), definition => definition.SceneName);
        DifficultyDefinition.PopulateDictionary(definitions.Difficulties, record => new DifficultyDefinition(record), definition => definition.Difficulty);
        TracksPerRaceModeDefinition.PopulateDictionary(definitions.TracksPerRaceMode, record => new TracksPerRaceModeDefinition(record), definition => definition.TrackType);
        CharacterEffectDefinition.PopulateDictionary(definitions.CharacterEffectTypes, record => new CharacterEffectDefinition(record), definition => definition.Type);
        TrackSurfaceDefinition.PopulateDictionary(definitions.TrackSurface, record => new TrackSurfaceDefinition(record), definition => definition.TrackSurfaceTypes);
        BoostCameraDefinition.PopulateDictionary(definitions.BoostCameras, record => new BoostCameraDefinition(record), definition => definition.BoostCameraType);
        RaceActionDefinition.PopulateDictionary(definitions.RaceActions, record => new RaceActionDefinition(record), definition => definition.RaceAction);
        RacePlacementRewardDefinition.PopulateDictionary(definitions.RacePlacementReward, RacePlacementRewardDefinition.ConvertInstance, placement => placement.CharacterRole);
        GameplayModifierDefinition.PopulateDictionary(definitions.GameplayModifiers, record => new GameplayModifierDefinition(record), definition => definition.GameplayModifier);
        RaceModeDefinition.PopulateDictionary(definitions.RaceMode, record => new RaceModeDefinition(record), definition => definition.RaceMode);
        RaceBalanceDefinition.PopulateDictionary(definitions.RaceBalance, record => new RaceBalanceDefinition(record), definition => definition.RaceType);
        RaceGlimletBalanceDefinition.PopulateDictionary(definitions.RaceGlimletBalance, record => new RaceGlimletBalanceDefinition(record), definition => definition.RaceGlimletBalance);
        RaceServerTerritoryDefinition.PopulateDictionary(definitions.RaceServerTerritories, record => new RaceServerTerritoryDefinition(record), definition => definition.TerritoryIndex);
        RaceTypeDefinition.PopulateDictionary(definitions.RaceType, record => new RaceTypeDefinition(record), definition => definition.RaceType);
    }

    private static void LoadRewards(GameDefinitions definitions)
    {
        RewardScheduleDefinition.PopulateDictionary(definitions.RewardScheduleItems);
        ResourceDefinition.PopulateDictionary(definitions.Resources, record => new ResourceDefinition(record), definition => definition.Resource);
        ChestDefinitions.Populate(definitions);
        FreeGiftsDefinition.PopulateDictionary(definitions.FreeGifts, record => new FreeGiftsDefinition(record), definition => definition.FreeGift);
        ProgressionRewardDefinition.PopulateDictionary(definitions.ProgressionRewards, record => new ProgressionRewardDefinition(record), definition => definition.ProgressionReward);
        StoreSubPageDefinition.PopulateDictionary(definitions.StoreSubPages, record => new StoreSubPageDefinition(record), definition => definition.StoreSubPage);
        StoreBundleDefinition.PopulateDictionary(definitions.StoreBundles, record => new StoreBundleDefinition(record), definition => definition.StoreBundleID);
        EventDefinition.PopulateDictionary(definitions.Events, record => new EventDefinition(record), definition => definition.EventType);
        EventNotificationTypeDefinition.PopulateDictionary(definitions.EventNotificationTypes, record => new EventNotificationTypeDefinition(record), definition => definition.EventNotificationType);
    }

    private static void LoadProgress(GameDefinitions definitions)
    {
        PlayerLevelDefinition.PopulateDictionary(definitions.PlayerLevels, record => new PlayerLevelDefinition(record), definition => definition.Level);
        QuestDefinition.PopulateDictionary(definitions.QuestDefinitions, record => new QuestDefinition(record), definition => definition.QuestId);
        FTUEPhaseDefinition.PopulateDictionary(definitions.FtuePhases, record => new FTUEPhaseDefinition(record), definition => definition.FTUEPhase);
        FeatureRestrictionDefinition.PopulateDictionary(definitions.FeatureRestrictions, record => new FeatureRestrictionDefinition(record), definition => definition.FeatureRestriction);
        NotificationDefinition.PopulateDictionary(definitions.Notifications, record => new NotificationDefinition(record), definition => definition.Notification);
        LocationTypeDefinition.PopulateDictionary(definitions.LocationType, record => new LocationTypeDefinition(record), definition => definition.LocationType);
        LocationDefinition.PopulateDictionary(definitions.Location, record => new LocationDefinition(record), definition => definition.Location);
        PodiumRaceCoinAllocationDefinition.PopulateDictionary(definitions.RaceCoinAllocations, record => new PodiumRaceCoinAllocationDefinition(record), definition => definition.TypeOfAllocation);
        PrivateLobbyRoleDefinition.PopulateDictionary(definitions.PrivateLobbyRoles, record => new PrivateLobbyRoleDefinition(record), definition => definition.Role);
    }

    private static void LoadProfiles(GameDefinitions definitions)
    {
        ProfileBadgeDefinition.PopulateDictionary(definitions.ProfileBadges, record => new ProfileBadgeDefinition(record), definition => definition.ProfileItem);
        ProfileBadgeTierDefinition.PopulateDictionary(definitions.ProfileBadgeTiers, record => new ProfileBadgeTierDefinition(record), definition => definition.ProfileBadgeTier);
        ProfileColourDefinition.PopulateDictionary(definitions.ProfileColours, record => new ProfileColourDefinition(record), definition => definition.ProfileItem);
        ProfileFrameDefinition.PopulateDictionary(definitions.ProfileFrames, record => new ProfileFrameDefinition(record), definition => definition.ProfileItem);
        ProfilePatternDefinition.PopulateDictionary(definitions.ProfilePatterns, record => new ProfilePatternDefinition(record), definition => definition.ProfileItem);
        ProfileTitleDefinition.PopulateDictionary(definitions.ProfileTitles, record => new ProfileTitleDefinition(record), definition => definition.ProfileItem);
        ProfileLoadoutDefinition.PopulateDictionary(definitions.ProfileLoadouts, record => new ProfileLoadoutDefinition(record), definition => definition.ProfileLoadout);
    }
}
