using Corvane.Localisation;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Data;

/// <summary>The data that the game ships with, in the form in which a server would send it.</summary>
public static class ShippedData
{
    public const string GameDefinitions = "Game Definitions/game_definitions.bytes";
    public const string DefaultPlayerState = "Default Player State/default_player_state.bytes";

    /// <summary>What a login without a server brings.</summary>
    public static LoginResult Login(string language) => new()
    {
        State = PlayerState.decode(ReadFile(DefaultPlayerState)),
        GameDefinitions = ReadFile(GameDefinitions),
        GameDefinitionsCrc = DataStore.GetCRC(DataManager.GameDefinitionsDataStoreID),
        LocalisationData = ReadFile(StringTable.ShippedFile(language)),
        LocalisationDataCrc = DataStore.GetCRC(DataManager.LocalisationDataStoreID),
        ClientSettingsGroups = [],
        EventSchedules = [],
    };

    /// <summary>Which of the files of a login cannot be used, once one has failed; null if all can, so that something else must have.</summary>
    public static string? FindDamaged(string language)
    {
        string texts = StringTable.ShippedFile(language);
        return !IsSound(() => ClientDataApi.LocalisationDefinitions.decode(ReadFile(texts)).StringTable is not null) ? texts
            : !IsSound(() => PlayerState.decode(ReadFile(DefaultPlayerState)).CharacterLoadouts is { Length: > 0 }) ? DefaultPlayerState
            : !IsSound(LoadDefinitions) ? GameDefinitions
            : null;
    }

    private static bool LoadDefinitions()
    {
        GameDefinitionsLoader.Load(ClientDataApi.GameDefinitions.decode(ReadFile(GameDefinitions)));
        return true;
    }

    private static bool IsSound(Func<bool> use)
    {
        try
        {
            return use();
        }
        catch (Exception)
        {
            return false;
        }
    }

    /// <summary>The game's own definitions or texts, by the name under which those of a server are kept.</summary>
    internal static byte[] Read(string identifier) =>
        ReadFile(identifier == DataManager.GameDefinitionsDataStoreID ? GameDefinitions : StringTable.ShippedFile(Language.GetLanguage().GetString()));

    private static byte[] ReadFile(string file)
    {
        byte[] content = [];
        Platform.DamagedContentException.Guard(file, () => content = File.ReadAllBytes(Path.Combine(Paths.Shipped, file)));
        return content;
    }
}
