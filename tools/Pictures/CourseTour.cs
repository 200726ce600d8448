using System.Globalization;
using System.Numerics;
using Corvane.App;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Corvane.Race.Track.Courses;
using SkiaSharp;

/// <summary>Sets the player down along a course, again and again, and gathers on sheets what is seen from there.</summary>
internal sealed class CourseTour(GameWindow game, Func<SKBitmap> look)
{
    private const double Frame = 1 / 60.0;
    private const int Width = 640;
    private const int Height = 360;
    private const int Columns = 3;
    private const int Rows = 4;

    /// <summary>Frames until the camera has come to rest behind the kart.</summary>
    private const int Settling = 50;

    public IEnumerable<SKBitmap> Sheets(double every)
    {
        Course course = TracksLoader.Instance!.CurrentTrack!.Course!;
        foreach (double[] places in Places(course.Main.Length, every).Chunk(Columns * Rows))
        {
            var sheet = new SKBitmap(Columns * Width, (places.Length + Columns - 1) / Columns * Height);
            using var canvas = new SKCanvas(sheet);
            for (int i = 0; i < places.Length; i++)
            {
                SetDown(course.Main.Frame(places[i]));
                Draw(canvas, i % Columns * Width, i / Columns * Height, places[i]);
            }
            yield return sheet;
        }
    }

    private static IEnumerable<double> Places(double length, double every)
    {
        for (double place = 0; place < length; place += every)
        {
            yield return place;
        }
    }

    private void SetDown(RoadFrame place)
    {
        Character player = RaceCharactersManager.Instance!.Player!;
        player.SetTransform(place.Position, place.Rotation);
        player.TrackMovementController.SnapToTrack(place.Position, place.Rotation);
        game.IsDrawing = false;
        for (int i = 0; i < Settling; i++)
        {
            game.Host.RunFrame(Frame);
        }
        game.IsDrawing = true;
        game.Host.RunFrame(Frame);
        game.Host.RunFrame(Frame);
    }

    private void Draw(SKCanvas canvas, int x, int y, double place)
    {
        using SKBitmap seen = look();
        using SKImage picture = SKImage.FromBitmap(seen);
        canvas.DrawImage(picture, SKRect.Create(x, y, Width, Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var font = new SKFont(SKTypeface.Default, 26);
        using var paint = new SKPaint { Color = SKColors.Yellow };
        canvas.DrawText(place.ToString("0 m", CultureInfo.InvariantCulture), x + 8, y + Height - 10, SKTextAlign.Left, font, paint);
    }
}
