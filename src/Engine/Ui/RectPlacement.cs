using System.Globalization;

namespace Engine;

/// <summary>
/// How a scene file hangs an interface element on its parent: a side, corner or the centre, the size and the distance, as in
/// "bottom 320x96 0,48". A star takes the parent's width or height: "top *x80". "fill" takes all of it, less the margins that may follow
/// (left, bottom, right, top).
/// </summary>
public readonly record struct RectPlacement(Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 SizeDelta, Vector2 Position)
{
    public static RectPlacement Parse(string text)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words is ["fill", ..])
        {
            float[] margins = words.Length > 1 ? Numbers(words[1], 4) : new float[4];
            var (least, most) = (new Vector2(margins[0], margins[1]), new Vector2(margins[2], margins[3]));
            return new RectPlacement(default, Vector2.One, new Vector2(0.5f), -least - most, (least - most) / 2);
        }
        Vector2 anchor = words.Length == 0 ? throw new FormatException("a rectangle needs a side, a corner or 'fill'") : AnchorOf(words[0]);
        (Vector2 anchorMin, Vector2 anchorMax, Vector2 size) = (anchor, anchor, default);
        string[] sides = words.Length > 1 ? words[1].Split('x') : ["0", "0"];
        for (int axis = 0; axis < 2; axis++)
        {
            string side = sides.Length == 2 ? sides[axis] : throw new FormatException($"'{words[1]}' should be width x height");
            if (side == "*")
            {
                (anchorMin[axis], anchorMax[axis]) = (0, 1);
            }
            else
            {
                size[axis] = float.Parse(side, CultureInfo.InvariantCulture);
            }
        }
        float[] distance = words.Length > 2 ? Numbers(words[2], 2) : new float[2];
        return new RectPlacement(anchorMin, anchorMax, anchor, size, new Vector2(distance[0], distance[1]));
    }

    private static Vector2 AnchorOf(string word) => word switch
    {
        "centre" => new Vector2(0.5f, 0.5f),
        "left" => new Vector2(0, 0.5f),
        "right" => new Vector2(1, 0.5f),
        "top" => new Vector2(0.5f, 1),
        "bottom" => new Vector2(0.5f, 0),
        "topleft" => new Vector2(0, 1),
        "topright" => new Vector2(1, 1),
        "bottomleft" => new Vector2(0, 0),
        "bottomright" => new Vector2(1, 0),
        _ => throw new FormatException($"'{word}' is no side or corner"),
    };

    private static float[] Numbers(string text, int count)
    {
        float[] numbers = [.. text.Split(',').Select(part => float.Parse(part, CultureInfo.InvariantCulture))];
        return numbers.Length == count ? numbers : throw new FormatException($"'{text}' should be {count} numbers with commas");
    }
}
