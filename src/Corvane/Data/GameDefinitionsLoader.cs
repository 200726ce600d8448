using Corvane.Data.Cards;
using Corvane.Data.Drivers;
using GameDefinitions = ClientDataApi.GameDefinitions;
using SteeringInputSettingsData = ClientDataApi.SteeringInputSettingsData;

namespace Corvane.Data;

/// <summary>Fills the tables of definitions from the game's data.</summary>
public static class GameDefinitionsLoader
{
    /// <summary>The tuning of races.</summary>
    public static RaceDataDefinition RaceSettings { get; private set; } = new(new ClientDataApi.RaceData(), []);

    /// <summary>Replaces all tables. Power-ups read their base values while they are made, so those come first.</summary>
    public static void Load(GameDefinitions definitions)
    {
        RaceSettings = new RaceDataDefinition(definitions.RaceData ?? throw new InvalidDataException("The definitions hold no race data"),
            [.. definitions.SteeringInputData?.OfType<SteeringInputSettingsData>() ?? []]);
        LoadPowerups(definitions);
        LoadCards(definitions);
        LoadDrivers(definitions);
        LoadRaces(definitions);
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
        CharacterDefinition.PopulateDictionary(definitions.CharacterCards, record => new CharacterDefinition(record), definition => definition.CharacterID);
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
}
