using Corvane.Localisation;
using StateServerApi;

namespace Corvane.Data;

/// <summary>The data that the game ships with, in the form in which a server would send it.</summary>
public static class ShippedData
{
    public const string GameDefinitions = "Game Definitions/game_definitions.bytes";
    public const string DefaultPlayerState = "Default Player State/default_player_state.bytes";

    /// <summary>What a login without a server brings.</summary>
    public static LoginResult Login(string language) => new()
    {
        State = PlayerState.decode(Read(DefaultPlayerState)),
        GameDefinitions = Read(GameDefinitions),
        GameDefinitionsCrc = DataManager.GetStoredGameDefinitionsCRC(),
        LocalisationData = Read(StringTable.ShippedFile(language)),
        LocalisationDataCrc = DataManager.GetStoredLocalisationCRC(),
        ClientSettingsGroups = [],
        EventSchedules = [],
    };

    /// <summary>Which of the files of a login cannot be read, once one of them could not.</summary>
    public static string FindDamaged(string language)
    {
        try
        {
            ClientDataApi.LocalisationDefinitions.decode(Read(StringTable.ShippedFile(language)));
            return GameDefinitions;
        }
        catch (IndexOutOfRangeException)
        {
            return StringTable.ShippedFile(language);
        }
    }

    private static byte[] Read(string file)
    {
        byte[] content = [];
        Platform.DamagedContentException.Guard(file, () => content = File.ReadAllBytes(Path.Combine(Paths.Shipped, file)));
        return content;
    }
}
