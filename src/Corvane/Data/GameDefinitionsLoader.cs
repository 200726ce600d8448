using ClientDataApi;

namespace Corvane.Data;

/// <summary>Fills the game's tables from the shipped definitions.</summary>
public static class GameDefinitionsLoader
{
    public const string FileName = "Game Definitions/game_definitions.bytes";

    /// <summary>The tuning of races.</summary>
    public static RaceDataDefinition RaceSettings { get; private set; } = new(new RaceData(), []);

    public static void Load(byte[] blob)
    {
        GameDefinitions definitions = GameDefinitions.decode(blob);
        RaceSettings = new RaceDataDefinition(definitions.RaceData ?? throw new InvalidDataException("The definitions hold no race data"),
            [.. definitions.SteeringInputData?.OfType<SteeringInputSettingsData>() ?? []]);
        TeamDefinition.PopulateDictionary(definitions.Teams, record => new TeamDefinition(record), definition => definition.TeamID);
        SynergyTeamDefinition.PopulateDictionary(definitions.SynergyTeam, record => new SynergyTeamDefinition(record), definition => definition.SynergyTeam);
        CharacterDefinition.PopulateDictionary(definitions.CharacterCards, record => new CharacterDefinition(record), definition => definition.Character);
        TierDefinition.PopulateDictionary(definitions.Tiers, record => new TierDefinition(record), definition => definition.Tier);
        GlimletBaseValueDefinition.PopulateDictionary(definitions.GlimletBaseValues, record => new GlimletBaseValueDefinition(record), definition => definition.GlimletBaseValueType);
        GlimletDefinition.PopulateDictionary(definitions.Glimlets, record => new GlimletDefinition(record), definition => definition.GlimletID);
        BoostCameraDefinition.PopulateDictionary(definitions.BoostCameras, record => new BoostCameraDefinition(record), definition => definition.BoostCameraType);
        RaceActionDefinition.PopulateDictionary(definitions.RaceActions, record => new RaceActionDefinition(record), definition => definition.RaceAction);
        TrackDefinition.PopulateDictionary(definitions.Tracks, record => new TrackDefinition(record), definition => definition.SceneName);
        RacePlacementRewardDefinition.PopulateDictionary(definitions.RacePlacementReward, RacePlacementRewardDefinition.ConvertInstance, placement => placement.CharacterRole);
        GameplayModifierDefinition.PopulateDictionary(definitions.GameplayModifiers, record => new GameplayModifierDefinition(record), definition => definition.GameplayModifier);
        RaceModeDefinition.PopulateDictionary(definitions.RaceMode, record => new RaceModeDefinition(record), definition => definition.RaceMode);
        RaceBalanceDefinition.PopulateDictionary(definitions.RaceBalance, record => new RaceBalanceDefinition(record), definition => definition.RaceType);
        RaceGlimletBalanceDefinition.PopulateDictionary(definitions.RaceGlimletBalance, record => new RaceGlimletBalanceDefinition(record), definition => definition.RaceGlimletBalance);
        RaceServerTerritoryDefinition.PopulateDictionary(definitions.RaceServerTerritories, record => new RaceServerTerritoryDefinition(record), definition => definition.TerritoryIndex);
        RaceTypeDefinition.PopulateDictionary(definitions.RaceType, record => new RaceTypeDefinition(record), definition => definition.RaceType);
    }
}
