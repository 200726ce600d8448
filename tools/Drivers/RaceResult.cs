using Corvane.Data.Courses;

/// <summary>How a race ended.</summary>
/// <param name="Course">The course.</param>
/// <param name="Order">The racers as they came in.</param>
internal sealed record RaceResult(TrackDefinition Course, RaceRecord[] Order)
{
    /// <summary>The player's place, 0 for the winner; -1 without a player.</summary>
    public int PlayerPlace { get; } = Array.FindIndex(Order, racer => racer.IsPlayer);

    /// <summary>Whether the player came in ahead of the rivals' leader, and so wins trophies.</summary>
    public bool PlayersTeamWins => PlayerPlace < Array.FindIndex(Order, racer => racer.LeadsRivals);

    public RaceRecord? Player => PlayerPlace < 0 ? null : Order[PlayerPlace];

    public string CourseName => Course.SceneName.Split('_')[0];

    public IEnumerable<RaceRecord> Computers => Order.Where(racer => racer != Player);

    /// <summary>The player's seconds behind the best of the others; negative when it won.</summary>
    public double Gap => Player!.Seconds - Computers.Min(racer => racer.Seconds);
}
