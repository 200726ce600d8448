using Corvane.Data;
using Corvane.Race.Net;
using Tarvo.Enums;

/// <summary>How a race ended.</summary>
/// <param name="Course">The course.</param>
/// <param name="Order">The racers as they came in, with their seconds.</param>
/// <param name="Player">The player's place, 0 for the winner; -1 without a player.</param>
internal sealed record RaceResult(TrackDefinition Course, (Characters Driver, double Seconds)[] Order, int Player)
{
    public int Boosts { get; init; }
    public int Hits { get; init; }

    /// <summary>The share of the race that the player scraped along the edge.</summary>
    public double Scraping { get; init; }

    /// <summary>The share of the race in which somebody was within 40 m of the player.</summary>
    public double Company { get; init; }

    /// <summary>The player's seconds behind the best of the others; negative when it won.</summary>
    public double Gap => Order[Player].Seconds - Order[Player == 0 ? 1 : 0].Seconds;

    public double FieldSeconds => Order.Where((_, place) => place != Player).Average(racer => racer.Seconds);

    public static RaceResult Of(Session session)
    {
        SessionPlayer[] order = [.. session.Players.OrderBy(player => player.FinalPosition)];
        return new RaceResult(session.Track!, [.. order.Select(player => (player.CharacterId, (player.FinalTime - session.StartTimeMilliseconds) / 1000.0))],
            Array.FindIndex(order, player => player.IsFriendlyDominant && !SessionManager.PlayerIsAI));
    }
}
