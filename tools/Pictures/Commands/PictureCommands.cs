using System.Numerics;
using Corvane.Race;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Engine;
using Quillon;
using SkiaSharp;
using Tarvo.Enums;

namespace Pictures.Commands;

/// <summary>Lets time pass, chooses what is looked at, and saves it.</summary>
internal static class PictureCommands
{
    public static readonly Command[] All =
    [
        new("wait=SECONDS", "lets the game run", static (stage, value) => stage.Wait(Command.Number(value))),
        new("skip=SECONDS", "the same without drawing, many times as fast", static (stage, value) => stage.Skip(Command.Number(value))),
        new("picture=NAME", "saves NAME.png", static (stage, value) =>
        {
            stage.Step();
            stage.Album.Take(value);
        }),
        new("film=SECONDS", "saves what is seen every tenth of a second, for so long", static (stage, value) => Film(stage, Command.Number(value))),
        new("abilities=NAME", "films what a power-up does, or a team-mate of a way of driving such as Defensive, for its page in the garage; without a name all of them", static (stage, value) =>
        {
            foreach (Shot shot in value.Length == 0 ? Shot.All : [Shot.Of(value)])
            {
                new FilmStudio(stage).Take(shot);
            }
        }),
        new("sound=NAME", "saves what is heard from here on as NAME.wav, until the next such command or the end", static (stage, value) => stage.Record(value)),
        new("sheet=NAME", "saves all pictures so far as one, two in a row", static (stage, value) => stage.Album.SaveSheet(value)),
        new("tour=METRES", "sets the player down every so many metres of the course, and saves what is seen there as tour1.png and so on", static (stage, value) => Tour(stage, Command.Number(value))),
        new("at=METRES", "sets the player down at this place of the course; at=METRES,FORK on a fork's own road", static (stage, value) =>
            new CourseTour(stage).SetDown(value.Split(',').ElementAtOrDefault(1) ?? "", Command.Number(value.Split(',')[0]))),
        new("from=DEGREES,METRES,RACER,ABOVE", "looks at a racer from near by; 0 degrees is from behind, racer 0 the first; 0.3 is a little from above, 3 from the air", static (_, value) =>
        {
            float[] place = [.. value.Split(',').Select(number => (float)Command.Number(number))];
            LookFrom(new Vector3(place[0], place[1], place.ElementAtOrDefault(2)), thing: null, place.Length > 3 ? place[3] : Onlooker.UsuallyAbove);
        }),
        new("lanes", "draws the lanes of the course as lines: white on the road, red where karts fly", static (_, _) =>
        {
            TrackNew track = TracksLoader.Instance!.CurrentTrack!;
            foreach (RuntimeTrackPiece piece in track.Pieces)
            {
                PathLines.Show(piece.Spline, track.Transform);
            }
        }),
        new("ways", "draws for five seconds where each racer is heading", static (_, _) =>
        {
            foreach (Character racer in RaceScene.Racers.Characters)
            {
                DebugArrow.DrawDebugRay(racer.Transform.Position + Vector3.UnitY, racer.Transform.Forward * 8, Colour.Parse("#FF7D1F"), headLength: 2, duration: 5);
            }
        }),
        new("see=NAME", "looks at the first thing of the track with this name, such as 'speed gate'", static (_, value) =>
            LookFrom(new Vector3(0, 9, 0), TracksLoader.Instance!.CurrentTrack!.Transform.Children.First(child => child.SceneObject.Name.StartsWith(value, StringComparison.Ordinal)))),
    ];

    private static void Film(Stage stage, double seconds)
    {
        for (int tenth = 0; tenth < seconds * 10; tenth++)
        {
            stage.Wait(0.1);
            stage.Album.Take($"film{tenth:00}");
        }
    }

    private static void Tour(Stage stage, double every)
    {
        int sheets = 0;
        foreach (SKBitmap sheet in new CourseTour(stage).Sheets(every))
        {
            stage.Album.Write(sheet, $"tour{++sheets}");
        }
    }

    private static void LookFrom(Vector3 place, Transform? thing, float above = Onlooker.UsuallyAbove)
    {
        SceneObject camera = Camera.Main!.SceneObject;
        Onlooker onlooker = camera.GetComponent<Onlooker>().OrNull() ?? camera.AddComponent<Onlooker>();
        (onlooker.Place, onlooker.Thing, onlooker.Above) = (place, thing, above);
    }
}
