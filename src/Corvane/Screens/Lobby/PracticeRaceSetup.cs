using Corvane.Data.Courses;
using Corvane.Data.Racing;
using Corvane.Screens.Flow;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>The next practice race, which is all the player's own business.</summary>
/// <param name="choice">What the player chose last.</param>
/// <param name="tracks">The courses to choose from.</param>
internal sealed class PracticeRaceSetup(PracticeRaceChoice choice, IReadOnlyList<TrackDefinition> tracks) : RaceSetup
{
    public override bool CanChange => true;

    public override int MostLaps => 99;

    public override IReadOnlyList<TrackDefinition> Tracks => tracks;

    public override TrackDefinition Track
    {
        get => choice.Track;
        set
        {
            choice.Track = value;
            Tell();
        }
    }

    public override int Laps
    {
        get => choice.Laps;
        set
        {
            choice.Laps = value;
            Tell();
        }
    }

    public override bool HasEqualLevels
    {
        get => choice.HasEqualLevels;
        set
        {
            choice.HasEqualLevels = value;
            Tell();
        }
    }

    public override int EqualLevel => HasEqualLevels ? RaceBalanceDefinition.GetEqualLevel(RaceType.Practice) : 0;
}
