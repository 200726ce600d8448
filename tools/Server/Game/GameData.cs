using System.Globalization;
using ClientDataApi;
using Protocol;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Game;

/// <summary>The game as it was built: its definitions, its texts and what a new player has.</summary>
public sealed class GameData
{
    private readonly string m_folder;
    private readonly Lazy<byte[]> m_definitionsWithoutVariants;

    /// <summary>The metres of a lap on each course, and those from each piece of it to its end.</summary>
    private readonly Dictionary<string, int[]> m_roads;

    private GameData(string folder, OnlineSettings online)
    {
        m_folder = folder;
        Online = online;
        DefinitionBytes = Read("Game Definitions/game_definitions.bytes");
        Definitions = GameDefinitions.decode(DefinitionBytes);
        m_definitionsWithoutVariants = new(() =>
        {
            GameDefinitions all = GameDefinitions.decode(DefinitionBytes);
            all.CharacterCards = [.. all.CharacterCards!.Where(driver => all.KartOwnerOf(driver!.Character) == driver.Character)];
            return all.encode();
        });
        Names = new NameRules(Settings);
        FirstLooks = [.. MakeOfflinePlayer().ProfileItems!.OfType<ProfileItemState>()];
        m_roads = File.ReadLines(Path.Combine(folder, "tracks", "roads.txt")).Select(line => line.Split(' '))
            .ToDictionary(road => road[0], road => Array.ConvertAll(road[1..], metres => int.Parse(metres, CultureInfo.InvariantCulture)));
    }

    public GameDefinitions Definitions { get; }

    public byte[] DefinitionBytes { get; }

    /// <summary>The same for games that have models only of drivers with kart parts of their own.</summary>
    public byte[] DefinitionsWithoutVariants => m_definitionsWithoutVariants.Value;

    public OnlineSettings Online { get; }

    public ClientDataApi.GlobalSettings Settings => Definitions.GlobalSettings!;

    /// <summary>What everybody has for the banner.</summary>
    public IReadOnlyList<ProfileItemState> FirstLooks { get; }

    /// <summary>What players can be called.</summary>
    public NameRules Names { get; }

    /// <summary>Finds the built content beside the program or beside a folder above it.</summary>
    public static GameData Load()
    {
        for (DirectoryInfo? folder = new(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            string content = Path.Combine(folder.FullName, "content");
            if (File.Exists(Path.Combine(content, ".stamp")))
            {
                return new GameData(content, OnlineSettings.Read(Path.Combine(AppContext.BaseDirectory, "online.json")));
            }
        }
        throw new DirectoryNotFoundException("The game's content is missing: build tools/ContentBuilder first");
    }

    /// <summary>Whom a driver is a variant of; itself when it is none.</summary>
    public Characters BaseOf(Characters driver) =>
        Array.Find(Definitions.CharacterCards!, one => one!.Character == driver) is { VariantBase: not 0 } variant ? variant.VariantBase : driver;

    /// <summary>What a lap on a course takes at least; nothing on one that nobody knows.</summary>
    public Lap LapOf(string scene)
    {
        TrackDefinition? track = Array.Find(Definitions.Tracks!, one => one!.SceneName == scene);
        int laps = Definitions.TracksPerRaceMode!.FirstOrDefault(one => one!.RaceMode == RaceMode.TimeTrial1P && one.Track == track?.Track)?.Laps ?? 0;
        int clean = Online.TrialCourses.FirstOrDefault(one => one.Track == track?.Track)?.Time ?? 0;
        int[] road = m_roads.GetValueOrDefault(scene, [0]);
        return new Lap(road[0], laps > 0 ? clean / laps : 0, road[1..]);
    }

    /// <summary>The texts of a language, or English ones where there are none.</summary>
    public byte[] Texts(Languages language)
    {
        string name = $"Language Strings/{language}.bytes";
        return Read(File.Exists(Path.Combine(m_folder, name)) ? name : $"Language Strings/{Languages.EnglishUS}.bytes");
    }

    /// <summary>What the game gives a player who has never reached a server.</summary>
    public PlayerState MakeOfflinePlayer() => PlayerState.decode(Read("Default Player State/default_player_state.bytes"));

    private byte[] Read(string name) => File.ReadAllBytes(Path.Combine(m_folder, name));
}
