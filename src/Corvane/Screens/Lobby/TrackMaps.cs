using System.Collections.Concurrent;
using Corvane.Data.Courses;
using Corvane.Race.Presentation;
using Corvane.Race.Track;
using SkiaSharp;

namespace Corvane.Screens.Lobby;

/// <summary>Draws a track as it is seen from above, in the colours of its zone.</summary>
public static class TrackMaps
{
    private const float Margin = 34;

    private static readonly Vector2 s_size = new(432, 252);
    private static readonly SKColor s_ink = new(0x0C, 0x2C, 0x36);
    private static readonly ConcurrentDictionary<string, Lazy<Sprite>> s_maps = [];

    public static Sprite Get(TrackDefinition track) => s_maps.GetOrAdd(track.SceneName, _ => new Lazy<Sprite>(() => Sprite.FromDrawing(s_size, DrawingOf(track)))).Value;

    /// <summary>Begins to draw maps that will be wanted soon, beside the game.</summary>
    public static void Prepare(IEnumerable<TrackDefinition> tracks)
    {
        TrackDefinition[] missing = [.. tracks.Where(static track => !s_maps.ContainsKey(track.SceneName))];
        if (missing.Length > 0)
        {
            Task.Run(() => Array.ForEach(missing, static track => Get(track)));
        }
    }

    /// <summary>A course that cannot be read has an empty map; it is not to cost the player the others.</summary>
    private static Action<SKCanvas> DrawingOf(TrackDefinition track)
    {
        try
        {
            Course course = new CourseScenes(Path.Combine(Paths.Shipped, "tracks")).Read(track.SceneName);
            return canvas => Draw(canvas, course, ZoneLook.Load(course.Zone));
        }
        catch (CourseException damage)
        {
            QXOutput.LogError($"Track '{track.SceneName}' has no map: {damage.Message}");
            return canvas => canvas.Clear(s_ink);
        }
    }

    private static void Draw(SKCanvas canvas, Course course, ZoneLook zone)
    {
        Vector2[] main = Points(course.Main);
        (Vector2 low, Vector2 high) = (main.Aggregate(Vector2.Min), main.Aggregate(Vector2.Max));
        bool upright = high.Y - low.Y > high.X - low.X;                     // the longer side lies along the picture
        Vector2 extent = upright ? new Vector2(high.Y - low.Y, high.X - low.X) : high - low, room = s_size - new Vector2(2 * Margin);
        float scale = Math.Min(room.X / extent.X, room.Y / extent.Y);

        canvas.Clear(Colour(zone.Road.Verge));
        using var lines = new SKPathBuilder();
        AddLine(main, closed: true);
        foreach (RoadFork fork in course.Forks)
        {
            AddLine(Points(fork.Line), closed: false);
        }
        using SKPath road = lines.Detach();
        Stroke(canvas, road, 26, s_ink);
        Stroke(canvas, road, 18, Colour(zone.Road.Kerb));
        Stroke(canvas, road, 12, Colour(zone.Road.Surface));
        DrawStart(canvas, ToPicture(main[0]), ToPicture(main[1]) - ToPicture(main[0]));

        Vector2 ToPicture(Vector2 place)
        {
            Vector2 fromMiddle = (place - ((low + high) / 2)) * scale;
            return (s_size / 2) + (upright ? fromMiddle with { X = fromMiddle.Y, Y = fromMiddle.X } : fromMiddle with { Y = -fromMiddle.Y });
        }

        void AddLine(Vector2[] points, bool closed) => lines.AddPoly([.. points.Select(ToPicture).Select(point => new SKPoint(point.X, point.Y))], closed);
    }

    private static Vector2[] Points(RoadLine line)
    {
        const double step = 4;
        return [.. Enumerable.Range(0, (int)(line.Length / step)).Select(i => new Vector2((float)line.X(i * step), (float)line.Z(i * step)))];
    }

    private static void DrawStart(SKCanvas canvas, Vector2 place, Vector2 way)
    {
        Vector2 across = Vector2.Normalize(new Vector2(-way.Y, way.X)) * 15;
        using var paint = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = 12, Color = s_ink, IsAntialias = true };
        canvas.DrawLine(place.X - across.X, place.Y - across.Y, place.X + across.X, place.Y + across.Y, paint);
        (paint.StrokeWidth, paint.Color) = (5, SKColors.White);
        canvas.DrawLine(place.X - across.X, place.Y - across.Y, place.X + across.X, place.Y + across.Y, paint);
    }

    private static void Stroke(SKCanvas canvas, SKPath path, float width, SKColor colour)
    {
        using var paint = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round, Color = colour, IsAntialias = true };
        canvas.DrawPath(path, paint);
    }

    private static SKColor Colour(Vector3 colour) => new((byte)(colour.X * 255), (byte)(colour.Y * 255), (byte)(colour.Z * 255));
}
