using ClientDataApi;
using ContentBuilder.Kinds;
using ContentBuilder.Records;
using Engine;
using Tarvo.Enums;

namespace ContentBuilder.Tests;

/// <summary>Spoils the game's own files in one place each; whoever did that is told the file and the line.</summary>
public sealed class MistakeTests : IDisposable
{
    private static readonly string s_content = FindContent();

    private readonly string m_source = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(m_source, recursive: true);

    [Theory]
    [InlineData("zones.json", "\"#0F74DA\"", "\"#0F74D\"", "sky.zenith should be a colour")]
    [InlineData("zones.json", "\"glow\": 0.3", "\"glou\": 0.3", "sky.glow should be a number")]
    [InlineData("zones.json", "\"parasol\":", "\"parasoll\":", "there is no model 'parasoll'")]
    [InlineData("weapons/quake_patterns.json", "[0", "[0.5", "rows with equally many whole numbers")]
    [InlineData("ai/drive.json", "\"typeOf\": \"", "\"typeOf\": \"No", "there is no Behaviour_Base called No")]
    [InlineData("ai/drive.json", "\"typeOf\"", "\"Speed\": 1, \"typeOf\"", "has no Speed")]
    [InlineData("ai/leader_league_6.json", "leader_experienced.json", "leader_league_1.json", "shares its memory")]
    [InlineData("sprites/field_text.svg", "<rect", "<rekt", "rekt cannot be shown")]
    [InlineData("sprites/field_text.svg", "width=", "wide=", "width should be a number")]
    [InlineData("models/objects.xml", "<Ring r=\"0.5\"", "<Ring r=\"0,5,1\"", "r should be one number")]
    [InlineData("models/objects.xml", "<Ring r=\"0.5\"", "<Ring radius=\"0.5\"", "Ring has no 'radius'")]
    [InlineData("models/objects.xml", "<Ring r=\"0.5\"", "<Use part=\"ring\"/><Ring r=\"0.5\"", "'ring' holds itself")]
    [InlineData("models/objects.xml", "fade=\"#0C8E9E\"", "fade=\"night\"", "there is no colour 'night'")]
    public void A_spoiled_file_is_refused_with_its_line(string file, string good, string spoilt, string message)
    {
        foreach (string folder in new[] { "models", "templates", "ai", Path.GetDirectoryName(file)! }.Distinct())
        {
            Directory.CreateDirectory(Path.Combine(m_source, folder));
            Array.ForEach(Directory.GetFiles(Path.Combine(s_content, folder)), path => File.Copy(path, Path.Combine(m_source, folder, Path.GetFileName(path)), overwrite: true));
        }
        string whole = File.ReadAllText(Path.Combine(s_content, file)), path = Path.Combine(m_source, file);
        int place = whole.IndexOf(good, StringComparison.Ordinal);
        File.WriteAllText(path, whole[..place] + spoilt + whole[(place + good.Length)..]);

        string mistake = Build(file.Split('/')[0], path).First();

        Assert.StartsWith($"{path}({whole[..place].Count(letter => letter == '\n') + 1}): ", mistake, StringComparison.Ordinal);
        Assert.Contains(message, mistake, StringComparison.Ordinal);
    }

    [Fact]
    public void A_page_cannot_show_a_text_that_nobody_has_written()
    {
        foreach (string folder in new[] { "scenes", "templates", "texts" })
        {
            Directory.CreateDirectory(Path.Combine(m_source, folder));
        }
        File.WriteAllText(Path.Combine(m_source, "texts", "EnglishUS.json"), """{ "TITLE_SETTINGS": "Settings" }""");
        string page = Path.Combine(m_source, "scenes", "s_menu_settings.xml");
        File.WriteAllText(page, "<Scene>\n  <Use template='page' title='TITLE_SETTINGS'/>\n  <Use template='row' label='TITLE_SETINGS'/>\n</Scene>");
        Assert.Equal([$"{page}(3): there is no text 'TITLE_SETINGS'"], SceneFiles.FindUnknownTexts(m_source));

        File.WriteAllText(page, "<Scene>\n  <Object>\n</Scene>");
        Assert.StartsWith($"{page}(3): ", Assert.Throws<ContentException>(() => SceneFiles.FindUnknownTexts(m_source).ToList()).Message, StringComparison.Ordinal);
    }

    /// <summary>A lesson that waits for a name that nothing has would end without a word.</summary>
    [Theory]
    [InlineData(FTUECommandType.SkipNextStepIfMissing, "BoxGate", "BoxGat", "no element of the game is called BoxGat")]
    [InlineData(FTUECommandType.PressGlimletButton, "PowerUpButton", "PowerupButton", "no element of the game is called PowerupButton")]
    [InlineData(FTUECommandType.WaitForFTUEAction, "Steered", "Steer", "nothing fires the action Steer")]
    [InlineData(FTUECommandType.GoToStage, "Drift", "Drifting", "FirstRace has no stage Drifting")]
    public void A_lesson_is_refused_that_names_what_is_not_there(FTUECommandType command, string good, string spoilt, string message)
    {
        var asked = new FTUECommand { Command = command, SceneElementName = good };
        var definitions = new GameDefinitions { FtuePhases = [new() { FtuePhase = FTUEPhase.FirstRace, Stages = [new() { Stage = "Drift", Commands = [asked] }] }] };
        Assert.Empty(new LessonChecks(definitions, s_content).Run());
        asked.SceneElementName = spoilt;
        Assert.Equal([(asked, message)], new LessonChecks(definitions, s_content).Run());
    }

    /// <summary>Who adds something by copying a row learns what else it needs, before a race misses it.</summary>
    [Fact]
    public void A_new_row_is_refused_until_other_files_know_it()
    {
        var definitions = new GameDefinitions
        {
            CharacterCards = [new() { Character = Characters.Zephro, Tag = "zephro" }, new() { Character = Characters.Skarn, Tag = "newcomer" }],
            Glimlets = [new() { Glimlet = Glimlet.ProjectileBomb, PowerupTemplate = "weapon_rocket" }],
            Tracks = [new() { SceneName = "dunmere_track_Easy_exported" }, new() { SceneName = "nowhere" }],
        };
        Assert.Equal(
            [
                "Skarn needs a <Model name=\"newcomer\"> in models/drivers.xml", "Skarn needs a <Model name=\"crest_newcomer\"> in models/drivers.xml",
                "Skarn needs a <DriverManner driver=\"newcomer\"> in assets/driver_manners.xml", "Skarn needs a <Voice name=\"newcomer\"> in sounds/voices.xml",
                "templates/weapon_rocket.xml needs m_type=\"ProjectileBomb\"", "no course has the scene 'nowhere'",
            ],
            new CompanionChecks(definitions, s_content).Run().Select(found => found.Lack));
    }

    /// <summary>How often an offer was bought is counted within an event alone: elsewhere the server would refuse each purchase.</summary>
    [Fact]
    public void An_offer_with_a_limit_is_refused_outside_the_shelf_of_an_event()
    {
        StoreBundleDefinition sound = Limited(StoreBundles.ChallengeChest1), always = Limited(StoreBundles.ChallengeChest2), never = Limited(StoreBundles.ChallengeChest3), nowhere = Limited(StoreBundles.ChallengeChest4);
        var definitions = new GameDefinitions
        {
            StoreBundles = [sound, always, never, nowhere, new() { StoreBundle = StoreBundles.StoreChestGlimletA }],
            StoreLayout =
            [
                new() { StoreSection = "weekend", EventOnly = true, Content = [StoreBundles.ChallengeChest1] },
                new() { StoreSection = "boxes", Content = [StoreBundles.StoreChestGlimletA, StoreBundles.ChallengeChest2] },
                new() { StoreSection = "forgotten", EventOnly = true, Content = [StoreBundles.ChallengeChest3] },
            ],
            Events = [new() { EventEffects = [new() { EventEffectType = EventEffectTypes.EnableStoreLayout, StoreLayout = "weekend" }] }],
        };
        Assert.Equal([always, never, nowhere], ShelfChecks.Run(definitions).Select(found => found.Record));

        static StoreBundleDefinition Limited(StoreBundles offer) => new() { StoreBundle = offer, PurchaseLimit = 1 };
    }

    private IEnumerable<string> Build(string kind, string path)
    {
        string output = Path.Combine(m_source, "built");
        return kind switch
        {
            "zones.json" => new Zones().Build(m_source, output),
            "weapons" => new QuakePatternFile().Build(m_source, output),
            "ai" => new BehaviourTrees().Build(m_source, output),
            "sprites" => new Sprites().Build(m_source, output),
            _ => [Assert.Throws<ContentException>(() => BuildModel(path)).Message],
        };
    }

    private static void BuildModel(string path)
    {
        var recipes = new ModelRecipes();
        recipes.Load(path);
        recipes.Build("ring");
    }

    private static string FindContent()
    {
        DirectoryInfo folder = new(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder.FullName, "content", "project.xml")) || !File.Exists(Path.Combine(folder.FullName, "Corvane.slnx")))
        {
            folder = folder.Parent!;
        }
        return Path.Combine(folder.FullName, "content");
    }
}
