using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Shows the player's place as a large number with a small ending.</summary>
public sealed class RacePosition : Component
{
    private static readonly Strings[] s_places =
    [
        Strings.LABEL_PLACEMENT_FIRST, Strings.LABEL_PLACEMENT_SECOND, Strings.LABEL_PLACEMENT_THIRD,
        Strings.LABEL_PLACEMENT_FOURTH, Strings.LABEL_PLACEMENT_FIFTH, Strings.LABEL_PLACEMENT_SIXTH,
    ];

    /// <summary>Upper and lower colour of the first places, and of all others.</summary>
    private static readonly (Colour Upper, Colour Lower)[] s_palettes =
    [
        (Colour.Parse("#FFE58A"), Colour.Parse("#FFAB0F")), (Colour.Parse("#FFFFFF"), Colour.Parse("#B9D3DC")),
        (Colour.Parse("#FFD2A8"), Colour.Parse("#E07F3C")), (Colour.Parse("#E3F1F4"), Colour.Parse("#8FB0BA")),
    ];

    private readonly Text m_number = null!;
    private readonly Text m_ending = null!;
    private readonly Pop m_pop = null!;
    private int m_previousRacePosition;

    /// <summary>A place in words, from 1; any other number is the last place.</summary>
    public static string RacePositionString(int place) => StringTable.GetString(s_places[place >= 1 && place < s_places.Length ? place - 1 : ^1]);

    /// <summary>Shows a place, from 1.</summary>
    public void Show(int place)
    {
        string text = RacePositionString(place);
        int digits = text.TakeWhile(char.IsAsciiDigit).Count();
        (m_number.Content, m_ending.Content) = (text[..digits], text[digits..]);
        foreach (Text part in (Text[])[m_number, m_ending])
        {
            (part.Colour, part.LowerColour) = s_palettes[Math.Clamp(place, 1, s_palettes.Length) - 1];
        }
        m_pop.Play();
    }

    protected override void Update()
    {
        if (SessionManager.CurrentSession is not { IsRunning: true } session || RaceCharactersManager.Instance is not { } racers)
        {
            return;
        }
        int place = Math.Max(0, racers.GetParticipantPositionByIndex(session.PlayerIndex)) + 1;
        if (place != m_previousRacePosition)
        {
            m_previousRacePosition = place;
            Show(place);
        }
    }
}
