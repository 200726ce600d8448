using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Kit;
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

    /// <summary>For the first places; the last one is for all others.</summary>
    private readonly TextPalette[] m_textPalettes = [];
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
        int digits = 0;
        while (digits < text.Length && char.IsAsciiDigit(text[digits]))
        {
            digits++;
        }
        m_number.Write($"{text.AsSpan(0, digits)}");
        m_ending.Write($"{text.AsSpan(digits)}");
        TextPalette palette = m_textPalettes[Math.Clamp(place, 1, m_textPalettes.Length) - 1];
        palette.ApplyToText(m_number, TextPalette.Parameters.Gradient);
        palette.ApplyToText(m_ending, TextPalette.Parameters.Gradient);
        m_pop.Play();
    }

    protected override void Update()
    {
        if (RaceScene.Session is not { IsRunning: true } session)
        {
            return;
        }
        int place = Math.Max(0, RaceScene.Racers.GetParticipantPositionByIndex(session.PlayerIndex)) + 1;
        if (place != m_previousRacePosition)
        {
            m_previousRacePosition = place;
            Show(place);
        }
    }
}
