using ClientDataApi;
using Server.Game;
using Tarvo.Enums;

namespace Server.Boards;

/// <summary>Where players drive against the clock: one course a week, the same for all.</summary>
internal static class Trials
{
    /// <summary>Milliseconds in a hundredth of a second, in which boards count.</summary>
    public const int Hundredth = 10;

    public static TrialCourse CourseOf(GameData game, BoardRound round) => game.Online.TrialCourses[(round.Number - 1) % game.Online.TrialCourses.Count];

    public static string SceneOf(GameData game, BoardRound round) => Array.Find(game.Definitions.Tracks!, one => one!.Track == CourseOf(game, round).Track)!.SceneName!;

    public static int LapsOf(GameData game, BoardRound round) =>
        game.Definitions.TracksPerRaceMode!.OfType<TracksPerRaceModeDefinition>().First(one => one.RaceMode == RaceMode.TimeTrial1P && one.Track == CourseOf(game, round).Track).Laps;
}
