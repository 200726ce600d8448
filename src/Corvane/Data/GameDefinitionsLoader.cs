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
        CharacterDefinition.PopulateDictionary(definitions.CharacterCards, record => new CharacterDefinition(record), definition => definition.Character);
        TrackDefinition.PopulateDictionary(definitions.Tracks, record => new TrackDefinition(record), definition => definition.SceneName);
    }
}
