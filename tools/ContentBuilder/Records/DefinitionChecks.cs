using System.Reflection;
using ClientDataApi;
using Protocol;
using Tarvo.Enums;

namespace ContentBuilder.Records;

/// <summary>Finds what would fail far away at run time: ids that nothing defines, missing rows, pictures and texts, numbers that cannot work.</summary>
internal sealed class DefinitionChecks(GameDefinitions definitions, Dictionary<object, SourceNode> places, string source)
{
    private readonly List<string> m_mistakes = [];
    private readonly HashSet<string> m_sprites = [.. NamesIn(source, "sprites", "*.*"), .. SpritesOfBundles(source)];
    private readonly HashSet<string> m_templates = NamesIn(source, "templates", "*.xml");
    private readonly HashSet<string> m_films = NamesIn(source, "films", "*" + Engine.VideoClip.Extension);
    private readonly HashSet<int> m_texts =
        [.. (SourceNode.Parse(Path.Combine(source, "texts", "EnglishUS.json")).Members ?? []).Keys.Select(id => Quillon.QXCRC32.GenerateInt(id))];

    /// <summary>Ids that other records may only name when these tables have a row for them.</summary>
    private readonly Dictionary<Type, HashSet<object>> m_defined = new()
    {
        [typeof(Characters)] = KeysOf(definitions.CharacterCards, row => row.Character),
        [typeof(Tarvo.Enums.CharacterProfile)] = KeysOf(definitions.CharacterProfiles, row => row.Profile),
        [typeof(Glimlet)] = KeysOf(definitions.Glimlets, row => row.Glimlet),
        [typeof(CarPart)] = KeysOf(definitions.CarParts, row => row.CarPart),
        [typeof(Rarities)] = KeysOf(definitions.Rarities, row => row.Rarity),
        [typeof(SynergyTeam)] = KeysOf(definitions.SynergyTeam, row => row.SynergyTeam),
        [typeof(Tiers)] = KeysOf(definitions.Tiers, row => row.Tier),
        [typeof(Tarvo.Enums.Tracks)] = KeysOf(definitions.Tracks, row => row.Track),
        [typeof(Difficulty)] = KeysOf(definitions.Difficulties, row => row.Difficulty),
        [typeof(Team)] = KeysOf(definitions.Teams, row => row.Team),
        [typeof(StoreBundles)] = KeysOf(definitions.StoreBundles, row => row.StoreBundle),
    };

    public List<string> Run()
    {
        CheckRecord(definitions);
        CheckRace();
        CheckPowerups();
        CheckDrivers();
        CheckLevels();
        foreach ((object record, string lack) in (IEnumerable<(object, string)>)[.. new CompanionChecks(definitions, source).Run(), .. new LessonChecks(definitions, source).Run(), .. ShelfChecks.Run(definitions)])
        {
            Refuse(record, lack);
        }
        return [.. m_mistakes.Distinct()];
    }

    private static HashSet<string> NamesIn(string source, string folder, string pattern) =>
        [.. Directory.GetFiles(Path.Combine(source, folder), pattern).Select(file => Path.GetFileNameWithoutExtension(file))];

    private static IEnumerable<string> SpritesOfBundles(string source)
    {
        string bundles = Path.Combine(source, "bundles");
        return !Directory.Exists(bundles) ? []
            : Directory.GetDirectories(bundles).Where(bundle => Directory.Exists(Path.Combine(bundle, "sprites"))).SelectMany(bundle => NamesIn(bundle, "sprites", "*.*"));
    }

    private static HashSet<object> KeysOf<T>(T?[]? table, Func<T, object> key) where T : class => [.. table?.OfType<T>().Select(key) ?? []];

    /// <summary>Checks the ids and names in a record and in all that it holds.</summary>
    private void CheckRecord(object record)
    {
        foreach (PropertyInfo property in record.GetType().GetProperties().Where(property => property.CanWrite))
        {
            switch (property.GetValue(record))
            {
                case string name when name.Length > 0:
                    CheckAsset(record, property.Name, name);
                    break;
                case Enum id:
                    CheckId(record, property.Name, id);
                    break;
                case Array items:
                    foreach (object item in items.Cast<object?>().OfType<object>())
                    {
                        CheckItem(record, property.Name, item);
                    }
                    break;
                case EncodableMessage inner:
                    CheckRecord(inner);
                    break;
            }
        }
    }

    private void CheckItem(object record, string field, object item)
    {
        if (item is EncodableMessage)
        {
            CheckRecord(item);
        }
        else if (item is Enum id)
        {
            CheckId(record, field, id);
        }
    }

    private void CheckId(object record, string field, Enum id)
    {
        int value = Convert.ToInt32(id, System.Globalization.CultureInfo.InvariantCulture);
        if (value == 0)
        {
            return;
        }
        if (id is Strings ? !m_texts.Contains(value) : m_defined.TryGetValue(id.GetType(), out HashSet<object>? defined) && !defined.Contains(id))
        {
            Refuse(record, id is Strings ? $"the English texts lack {places[record].Members![field].Value?.ToString()?.ToUpperInvariant()}" : $"nothing defines {id.GetType().Name} {id}");
        }
    }

    private void CheckAsset(object record, string field, string name)
    {
        if (record is Image)
        {
            Require(record, m_sprites.Contains(name), $"{field}: there is no sprites/{name}.svg");
        }
        else if (field == nameof(GlimletDefinition.AbilityVideo))
        {
            Require(record, m_films.Contains(name), $"{field}: there is no films/{name}{Engine.VideoClip.Extension}");
        }
        else if (field.EndsWith("Template", StringComparison.Ordinal))
        {
            Require(record, m_templates.Contains(name), $"{field}: there is no templates/{name}.xml");
        }
    }

    private void CheckRace()
    {
        if (definitions.RaceData is not { } race)
        {
            m_mistakes.Add($"{source}/definitions: the table RaceData is missing");
            return;
        }
        Require(race, race.SteeringAngleMax > 25 && race.DriftSteeringAngleMax > 25, "drifting begins beyond 25 degrees, so the largest angles must be wider");
        Require(race, race.UiSpeedMultiplier > 0 && race.CameraTransitionAtCharacterSpeed > 0 && race.DriftBoostChargeIntervals > 0, "numbers that others are divided by must be above 0");
        Require(race, race.QuantiseSteeringMax > race.QuantiseSteeringMin && race.QuantiseRotationMax > race.QuantiseRotationMin && race.QuantiseSpeedMax > race.QuantiseSpeedMin
            && race.QuantiseSplineDistanceMax > race.QuantiseSplineDistanceMin && race.QuantiseRibbonOffsetMax > race.QuantiseRibbonOffsetMin, "a range of the snapshots is empty");
        RequireRows(definitions.SteeringInputData, row => row.Sensitivity, Enum.GetValues<SteeringSensitivity>(), "SteeringInputData");
        RequireRows(definitions.Teams, row => row.Team, [Team.TeamA, Team.TeamB], "Teams");
        RequireRows(definitions.RaceMode, row => row.RaceMode, Enum.GetValues<RaceMode>(), "RaceMode");
        RequireRows(definitions.RaceType, row => row.RaceType, Enum.GetValues<RaceType>(), "RaceType");
    }

    private void CheckPowerups()
    {
        RequireRows(definitions.GlimletBaseValues, row => row.GlimletBaseValueType, Enum.GetValues<GlimletBaseValueType>(), "GlimletBaseValues");
        RequireRows(definitions.Glimlets, row => row.Glimlet, Enum.GetValues<Glimlet>(), "Glimlets");
        foreach (GlimletDefinition powerup in definitions.Glimlets?.OfType<GlimletDefinition>() ?? [])
        {
            Require(powerup, powerup.UpgradeData is { Length: > 0 }, $"{powerup.Glimlet} needs UpgradeData: what is missing there counts as a factor of 0");
            Require(powerup, powerup.GlimletCategory != 0, $"{powerup.Glimlet} needs a GlimletCategory");
        }
    }

    private void CheckDrivers()
    {
        var names = new HashSet<Strings>();
        foreach (CharacterDefinition driver in definitions.CharacterCards?.OfType<CharacterDefinition>() ?? [])
        {
            Require(driver, driver.Label is { } label && names.Add(label.Name), $"{driver.Character} needs a Label with a Name of its own");
            GachaCardType[] cards = [.. driver.UpgradeData?.Select(upgrade => upgrade!.Type) ?? []];
            Require(driver, cards.Order().SequenceEqual(new[] { GachaCardType.CharacterSpeed, GachaCardType.CharacterPower, GachaCardType.CharacterTechnique }.Order()),
                $"{driver.Character} needs UpgradeData for each of its three cards, once");
            Require(driver, driver.Mass > 0 && driver.CharacterProfile != 0 && !string.IsNullOrEmpty(driver.Tag), $"{driver.Character} needs a Tag, a Mass and a CharacterProfile");
        }
    }

    private void CheckLevels()
    {
        PlayerLevel[] levels = [.. definitions.PlayerLevels?.OfType<PlayerLevel>() ?? []];
        for (int i = 0; i < levels.Length; i++)
        {
            Require(levels[i], levels[i].Level == i, "levels follow one another from 0 without gaps");
            Require(levels[i], levels[i].RequiredXPToLevelUp == 0 == (i == levels.Length - 1), "the last level, and no other, leads nowhere: RequiredXPToLevelUp 0");
        }
    }

    private void RequireRows<TRow, TKey>(TRow?[]? table, Func<TRow, TKey> key, TKey[] wanted, string name) where TRow : class where TKey : struct, Enum
    {
        foreach (TKey missing in wanted.Except(table?.OfType<TRow>().Select(key) ?? []))
        {
            m_mistakes.Add($"{source}/definitions: the table {name} has no row for {missing}");
        }
        foreach (IGrouping<TKey, TRow> same in table?.OfType<TRow>().GroupBy(key).Where(same => same.Count() > 1 && table is not SteeringInputSettingsData[]) ?? [])
        {
            Refuse(same.Last(), $"{name} has two rows for {same.Key}");
        }
    }

    private void Require(object record, bool condition, string otherwise)
    {
        if (!condition)
        {
            Refuse(record, otherwise);
        }
    }

    private void Refuse(object record, string why) => m_mistakes.Add($"{places[record]}: {why}");
}
