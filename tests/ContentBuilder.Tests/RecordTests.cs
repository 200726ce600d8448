using ClientDataApi;
using ContentBuilder.Records;
using Tarvo.Enums;

namespace ContentBuilder.Tests;

public sealed class RecordTests : IDisposable
{
    private readonly string m_file = Path.GetTempFileName();

    public void Dispose() => File.Delete(m_file);

    [Theory]
    [InlineData("{ 'Teams': [ { 'Team': 'TeamA' },\n { 'Team': 'Nobody' } ] }", 2, "Team has no Nobody")]
    [InlineData("{ 'Teams': [ {\n 'Colour': 1 } ] }", 2, "TeamDefinition has no field Colour")]
    [InlineData("{ 'PlayerLevels': [\n { 'Level': 1.5 } ] }", 2, "1.5 is no whole number")]
    [InlineData("{ 'StoreBundles': [ {\n 'PurchaseLimit': -1 } ] }", 2, "PurchaseLimit cannot be below 0")]
    [InlineData("{ 'PlayerLevels': { } }", 1, "a list is wanted")]
    [InlineData("{ 'RaceData': { 'SteeringAngleMax': 1,\n\n 'SteeringAngleMax': 2 } }", 3, "'SteeringAngleMax' stands here twice")]
    [InlineData("{ 'Teams': [\n { 'like': 'TeamA' } ] }", 2, "there is no 'TeamA' before it")]
    [InlineData("{ 'Teams': [ {\n 'each': { 'n': 'many' } } ] }", 2, "a list of values is wanted")]
    [InlineData("{ 'CharacterCards': [], 'Teams': [ {\n 'each': { 'driver': 'CharacterCards without Zephro' } } ] }", 2, "there is no 'Zephro' in CharacterCards")]
    [InlineData("{ 'Teams': [\n\n , ] }", 3, "invalid")]
    public void A_mistake_is_told_with_its_line(string text, int line, string message)
    {
        var mistakes = new List<string>();
        try
        {
            Read(text.Replace('\'', '"'), mistakes);
        }
        catch (SourceException mistake)
        {
            mistakes.Add(mistake.Message);
        }
        Assert.StartsWith($"{m_file}({line}): ", mistakes[0], StringComparison.Ordinal);
        Assert.Contains(message, mistakes[0], StringComparison.Ordinal);
    }

    [Fact]
    public void Families_are_written_out_and_later_elements_say_only_what_differs()
    {
        GameDefinitions definitions = Read("""
            {
              "CharacterCards": [
                { "Character": "Zephro", "Mass": 1, "UpgradeData": [{ "Type": "CharacterSpeed", "Data": [{ "MaxSpeed": 50, "Acceleration": 20 }] }] },
                { "like": "Zephro", "Character": "Gruntar", "UpgradeData": [{ "Data": [{ "MaxSpeed": 51 }] }] }
              ],
              "CarParts": [{ "each": { "driver": "CharacterCards", "place": ["Front", "Rear"] }, "CarPart": "{driver}{place}Neu", "CarPartType": "{place}" }],
              "CharacterInitialCarParts": [{ "each": { "driver": "CharacterCards without Zephro" }, "Character": "{driver}" }],
              "PlayerLevels": [{ "each": { "n": "1..3" }, "Level": "{n}", "RequiredXPToLevelUp": { "from": 100, "factor": 1.25 }, "DamageDurationRingReduction": { "from": 0.5, "step": 0.25 } }]
            }
            """, []);

        CharacterUpgradeData gruntar = definitions.CharacterCards![1]!.UpgradeData![0]!.Data![0]!;
        Assert.Equal((Characters.Gruntar, 1f, 51f, 20f), (definitions.CharacterCards[1]!.Character, definitions.CharacterCards[1]!.Mass, gruntar.MaxSpeed, gruntar.Acceleration));
        Assert.Equal([CarPart.ZephroFrontNeu, CarPart.ZephroRearNeu, CarPart.GruntarFrontNeu, CarPart.GruntarRearNeu], definitions.CarParts!.Select(part => part!.CarPart));
        Assert.Equal([Characters.Gruntar], definitions.CharacterInitialCarParts!.Select(part => part!.Character));
        Assert.Equal([(1, 100, 0.5f), (2, 125, 0.75f), (3, 156, 1f)],
            definitions.PlayerLevels!.Select(level => (level!.Level, level.RequiredXPToLevelUp, level.DamageDurationRingReduction)));
    }

    /// <summary>Whoever mistypes a name in drivers.json is told so only afterwards.</summary>
    [Fact]
    public void A_driver_whom_no_card_knows_gets_none()
    {
        var definitions = new GameDefinitions { CharacterCards = [new() { Character = Characters.Zephro }, new()] };
        PlainCards.AddTo(definitions);
        Assert.Equal([GachaCard.ZephroSpeed, GachaCard.ZephroPower, GachaCard.ZephroTechnique], definitions.GachaCards!.Select(card => card!.GachaCard));
    }

    private GameDefinitions Read(string text, List<string> mistakes)
    {
        File.WriteAllText(m_file, text);
        SourceNode root = SourceNode.Parse(m_file);
        return new RecordReader(mistakes).Read<GameDefinitions>(new Families(root.Members!).Expand(root));
    }
}
