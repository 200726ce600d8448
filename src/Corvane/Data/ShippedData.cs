using StateServerApi;

namespace Corvane.Data;

/// <summary>The data that the game ships with, in the form in which a server would send it.</summary>
public static class ShippedData
{
    public const string GameDefinitions = "Game Definitions/game_definitions.bytes";
    public const string DefaultPlayerState = "Default Player State/default_player_state.bytes";

    /// <summary>The file of a language.</summary>
    public static string LanguageStrings(string language) => $"Language Strings/{language}.bytes";

    /// <summary>What a login without a server brings.</summary>
    public static LoginResult Login(string language) => new()
    {
        State = PlayerState.decode(Read(DefaultPlayerState)),
        GameDefinitions = Read(GameDefinitions),
        GameDefinitionsCrc = DataManager.GetStoredGameDefinitionsCRC(),
        LocalisationData = Read(LanguageStrings(language)),
        LocalisationDataCrc = DataManager.GetStoredLocalisationCRC(),
        ClientSettingsGroups = [],
        EventSchedules = [],
    };

    private static byte[] Read(string file) => File.ReadAllBytes(Path.Combine(Paths.Shipped, file));
}
