using Server.Accounts;
using Server.Rules;
using Tarvo.Enums;

namespace Server.Tests;

/// <summary>What a race costs and brings when somebody leaves it, is held up or does not play fair.</summary>
public sealed class FairRaceTests : VisitedServer
{
    [Theory]
    [InlineData(false, 9, 0)]
    [InlineData(false, 15, -15)]
    [InlineData(true, 0, 0)]
    [InlineData(true, 9, -15)]
    public async Task One_press_too_many_costs_no_trophies_unless_it_spoils_the_race_of_another_player(bool hasRival, int secondsAfterGo, int trophies)
    {
        using Visitor ben = await Visitor.Enter(m_server, "Ben");
        m_server.Accounts.Find(m_anna.AccountId)!.State.Resource(Resources.Trophies).Amount = 30;
        var race = new RaceByHand(m_server, hasRival ? [m_anna.AccountId, ben.AccountId] : [m_anna.AccountId]);
        race.Start();
        race.Pass(secondsAfterGo);
        race.Lose(0);
        race.Pass(race.Race.Setup.Longest / 1000);
        await RaceRules.Reward(m_server, race.Race);
        Assert.Equal(30 + trophies, m_anna.State.Resource(Resources.Trophies).Amount);
    }
}
