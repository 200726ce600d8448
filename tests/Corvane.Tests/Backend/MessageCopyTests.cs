using Corvane.Backend.Messages;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

public sealed class MessageCopyTests
{
    [Fact]
    public void An_object_takes_from_a_message_what_fits_and_keeps_the_rest()
    {
        var driver = new Driver { Stashes = "own" };
        driver.UpdateData(new PlayerCharacter { Type = Characters.Zephro, Wins = 1500, Uses = 3, Rank = new CharacterRank { Level = 7 }, Stashes = [new PlayerStash()], CarParts = [new CarPartTypePair { Value = CarPart.ZephroFrontNeu }, null] });
        Assert.Equal((Characters.Zephro, TimeSpan.FromSeconds(1.5), "3", 7L, "own"), (driver.Type, driver.wins, driver.Uses, driver.Rank!.Level, driver.Stashes));
        Assert.Equal([CarPart.ZephroFrontNeu, null], driver.CarParts!.Select(part => part?.Value));
        driver.UpdateData(new PlayerCharacter());
        Assert.Empty(driver.CarParts!);
        Assert.Null(driver.Rank);
        Assert.Equal($"{PlayerCharacter.ID}", driver.GetIdentifier());
    }

    private sealed class Driver : PayloadNetworkMessage<PlayerCharacter>
    {
        public Characters Type { get; set; }

#pragma warning disable IDE1006 // names are found whatever their case
        public TimeSpan wins { get; set; }
#pragma warning restore IDE1006

        public string? Uses { get; set; }

        public Rank? Rank { get; set; }

        public List<Part?>? CarParts { get; set; }

        public string? Stashes { get; set; }
    }

    private sealed class Rank
    {
        public long Level { get; set; }
    }

    private sealed class Part
    {
        public CarPart Value { get; set; }
    }
}
