using System.Globalization;
using System.Numerics;
using Corvane.App;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using SkiaSharp;

namespace Pictures;

/// <summary>Sets the player down along a course, again and again, and gathers on sheets what is seen from there.</summary>
internal sealed class CourseTour(Stage stage)
{
    private const int Width = 640;
    private const int Height = 360;
    private const int Columns = 3;
    private const int Rows = 4;

    /// <summary>Frames until the camera has come to rest behind the kart.</summary>
    private const int Settling = 50;

    public IEnumerable<SKBitmap> Sheets(double every)
    {
        Course course = TracksLoader.Instance!.CurrentTrack!.Course!;
        foreach ((string Road, double At)[] places in Places(course, every).Chunk(Columns * Rows))
        {
            var sheet = new SKBitmap(Columns * Width, (places.Length + Columns - 1) / Columns * Height);
            using var canvas = new SKCanvas(sheet);
            for (int i = 0; i < places.Length; i++)
            {
                (string road, double at) = places[i];
                SetDown(road, at);
                Draw(canvas, i % Columns * Width, i / Columns * Height, string.Create(CultureInfo.InvariantCulture, $"{road} {at:0} m"));
            }
            yield return sheet;
        }
    }

    private static IEnumerable<(string Road, double At)> Places(Course course, double every)
    {
        foreach ((string road, RoadLine line) in course.Roads)
        {
            for (double at = 0; at < line.Length; at += every)
            {
                yield return (road, at);
            }
        }
    }

    /// <summary>Sets the player down in the middle of a road, and waits until the camera has followed.</summary>
    public void SetDown(string road, double at)
    {
        Course course = TracksLoader.Instance!.CurrentTrack!.Course!;
        (int first, int last) = course.Lanes(road, at);
        RoadFrame place = course.Roads[road].Frame(at, course.Offset(road, (first + last) / 2, at));
        Character player = RaceCharactersManager.Instance!.Player!;
        player.SetTransform(place.Position, place.Rotation);
        player.TrackMovementController.SnapToTrack(place.Position, place.Rotation);
        stage.Game.IsDrawing = false;
        for (int i = 0; i < Settling; i++)
        {
            stage.Game.Host.RunFrame(Stage.Frame);
        }
        stage.Game.IsDrawing = true;
        stage.Game.Host.RunFrame(Stage.Frame);
        stage.Game.Host.RunFrame(Stage.Frame);
    }

    private void Draw(SKCanvas canvas, int x, int y, string place)
    {
        using SKBitmap seen = stage.Album.Look();
        using SKImage picture = SKImage.FromBitmap(seen);
        canvas.DrawImage(picture, SKRect.Create(x, y, Width, Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var font = new SKFont(SKTypeface.Default, 26);
        using var paint = new SKPaint { Color = SKColors.Yellow };
        canvas.DrawText(place, x + 8, y + Height - 10, SKTextAlign.Left, font, paint);
    }
}
