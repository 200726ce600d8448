using RaceServerAPI;
using Server.Game;
using Tarvo.Enums;

namespace Server.Races;

/// <summary>Measures how far a racer has come by what its game reports of it, some twenty times a second.</summary>
/// <param name="race">What has to be driven.</param>
/// <param name="lap">One lap of it.</param>
internal sealed class Odometer(RaceSetup race, Lap lap)
{
    /// <summary>Snapshots tell speed in tenths of a metre a second. No kart is faster.</summary>
    private const int Tenths = 10, MostSpeed = 120 * Tenths;

    /// <summary>And places on a piece of the road in sixteenths of a metre.</summary>
    private const double Sixteenths = 16;

    /// <summary>
    /// Metres of the road that a kart makes in a second once its game is gone: the others let it drive on without boosts, whatever its pace was. It is 50 to 52 on each course, and the
    /// same in all leagues.
    /// </summary>
    private const double SpeedAlone = 50.7;

    /// <summary>
    /// Milliseconds for which a report speaks. Of a longer silence, while the line was broken or the machine stood still, it only says that the racer drove on
    /// like others. No game comes back after the longest one.
    /// </summary>
    private const int UsualSilence = 2000, LongestSilence = 20_000;

    /// <summary>As much of a lap has to be reported as driven. Who takes the inside of every bend has 0.98.</summary>
    private const double LeastPartOfLap = 0.95;

    /// <summary>
    /// No lap takes less, in milliseconds or as a part of a clean drive, which is one against the clock. The best of those are at 0.96; with the strongest
    /// power-ups and through speed gates it is 0.78.
    /// </summary>
    private const int ShortestLap = 10_000;
    private const double LeastOfCleanDrive = 0.85, LeastWithPowerUps = 0.7;

    /// <summary>The latest report; null before the first one.</summary>
    public PlayerSnapshot? Last { get; private set; }

    /// <summary>How far the racer has come.</summary>
    public double Metres { get; private set; }

    /// <summary>Metres that the racer still has to go on the road. Where it was last tells that better than what it has driven, which is more for who takes the outside of bends.</summary>
    private double Left
    {
        get
        {
            double left = (race.Laps * lap.Metres) - Metres;
            if (Last is not { SegmentIndex: >= 0 } place || place.SegmentIndex >= (lap.Pieces?.Length ?? 0))
            {
                return left;
            }
            double inLap = lap.Pieces![place.SegmentIndex] - (place.SegmentOffset / Sixteenths);
            return inLap + (lap.Metres * Math.Round((left - inLap) / lap.Metres));
        }
    }

    /// <summary>Takes a report. One that was overtaken on its way tells nothing new.</summary>
    /// <param name="report">Where the racer was, and when.</param>
    /// <param name="start">When the race began.</param>
    public void Take(PlayerSnapshot report, long start)
    {
        long began = Math.Max(start, Last?.Time ?? 0);
        if (report.Time > began)
        {
            // who was hit while nothing came through was not slow all the time
            int speed = Math.Clamp(Math.Max(report.Speed, Last?.Speed ?? 0), 0, MostSpeed);
            long time = Math.Min(report.Time - began, LongestSilence);
            Metres += time > UsualSilence && lap.CleanTime > 0 ? (double)time * lap.Metres / lap.CleanTime : time * speed / (1000.0 * Tenths);
            Last = report;
        }
    }

    /// <summary>When the racer comes home at the pace that it has had since the start; never if it has not come anywhere.</summary>
    public long ArrivalAtPace(long start, long now)
    {
        double left = Left, driven = (race.Laps * lap.Metres) - left;
        return Last is not null && driven > 0 ? now + (long)((now - start) * left / driven) : long.MaxValue;
    }

    /// <summary>When the racer comes home if its game is gone since the latest report; never if there was none. On a road of unknown length it has been home since the start.</summary>
    public long ArrivalAlone(long start) => Last is null ? long.MaxValue : lap.Metres == 0 ? start : Last.Time + (long)(1000 * Left / SpeedAlone);

    /// <summary>Whether the racer has come all the way, and a kart can do that in so many milliseconds.</summary>
    public bool IsThrough(long time) => Metres >= race.Laps * lap.Metres * LeastPartOfLap
        && time >= race.Laps * Math.Max(ShortestLap, lap.CleanTime * (race.Mode == RaceMode.TimeTrial1P ? LeastOfCleanDrive : LeastWithPowerUps));
}
