using System.Globalization;

namespace Corvane.Screens.Lobby;

/// <summary>How the code of a room is written: in capitals, one letter a box, and from left to right in every language.</summary>
internal static class RoomCode
{
    public const int Length = 4;

    /// <summary>The box that holds the letter at a place; a mirrored page has them the other way round.</summary>
    public static int BoxOf(int place) => CultureInfo.CurrentCulture.TextInfo.IsRightToLeft ? Length - 1 - place : place;

    public static void Show(Text[] boxes, string code)
    {
        for (int i = 0; i < Length; i++)
        {
            boxes[BoxOf(i)].Content = i < code.Length ? code[i..(i + 1)].ToUpperInvariant() : "";
        }
    }
}
