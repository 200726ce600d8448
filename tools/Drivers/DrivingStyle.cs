/// <summary>How somebody plays.</summary>
/// <param name="Steers">False for hands that never touch the keys.</param>
/// <param name="Drifts">Holds a drift until it has charged a boost; others let go before.</param>
/// <param name="MissedBend">Sleeps through each bend with this number; 0 for none.</param>
/// <param name="Aims">Keeps a weapon until it can hit, or the next boxes come; others use each power-up at once.</param>
/// <param name="HeedsEvents">Steers for what an event is about: gates, things to collect, and the slipstream of who leads.</param>
internal sealed record DrivingStyle(string Name, bool Steers = true, bool Drifts = true, int MissedBend = 0, bool Aims = false, bool HeedsEvents = false)
{
    public static DrivingStyle[] All { get; } =
    [
        new("clean"),
        new("aiming", Aims: true),
        new("eager", HeedsEvents: true),
        new("plain", Drifts: false),
        new("careless", MissedBend: 3),
        new("idle", Steers: false),
    ];
}
